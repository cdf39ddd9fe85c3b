import { Component, DestroyRef, ElementRef, effect, inject, input, viewChild } from '@angular/core';

const SAMPLES = 15;
const INTERVAL = 500;

/** The chart's own measures; the picture is stretched over the whole element. */
const WIDTH = 270;
const HEIGHT = 220;
const LEFT = 30;
const STEP = 15;

/** Draws how fast a download has been in the last seconds. */
@Component({
  selector: 'app-speed-chart',
  styles: `
    canvas {
      display: block;
      width: 100%;
      height: 100%;
    }
  `,
  template: `<canvas #canvas aria-hidden="true"></canvas>`,
})
export class SpeedChartComponent {
  /** Megabytes a second, now. */
  readonly speed = input<number>();
  /** Without it the chart keeps its last picture. */
  readonly isRunning = input(true);

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private metricValues: readonly number[] = [];
  private timer?: ReturnType<typeof setInterval>;

  constructor() {
    effect(() => {
      this.stopSampling();
      if (this.isRunning()) this.timer = setInterval(() => this.takeSample(), INTERVAL);
    });
    inject(DestroyRef).onDestroy(() => this.stopSampling());
  }

  private stopSampling(): void {
    clearInterval(this.timer);
  }

  private takeSample(): void {
    this.metricValues = [...this.metricValues, this.speed() ?? 0].slice(-SAMPLES);
    this.draw();
  }

  private draw(): void {
    const canvas = this.canvas().nativeElement;
    const context = canvas.getContext('2d');
    if (!context) return;

    // A new size also clears the canvas.
    canvas.width = canvas.clientWidth * devicePixelRatio;
    canvas.height = canvas.clientHeight * devicePixelRatio;
    const highest = Math.max(...this.metricValues);
    if (highest === 0) return;

    const height = HEIGHT - 20;
    context.scale(canvas.width / WIDTH, canvas.height / HEIGHT);
    const area = new Path2D();
    area.moveTo(LEFT, HEIGHT);
    context.beginPath();
    this.metricValues.forEach((value, index) => {
      const [x, y] = [LEFT + STEP * index, height - (value / highest) * height] as const;
      context.lineTo(x, y);
      area.lineTo(x, y);
    });
    area.lineTo(LEFT + STEP * (this.metricValues.length - 1), HEIGHT);
    context.fillStyle = 'rgb(0 196 255 / 18%)';
    context.fill(area);
    // The line itself must not be stretched.
    context.resetTransform();
    context.lineWidth = devicePixelRatio;
    context.strokeStyle = '#00c4ff';
    context.stroke();
  }
}
