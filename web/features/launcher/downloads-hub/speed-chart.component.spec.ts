/*
 * Runs the chart on fake timers and reads the drawn points from a spy on the canvas context's
 * lineTo. The filled area is a Path2D with a lineTo of its own, so its points are not counted.
 */
import { TestBed } from '@angular/core/testing';
import { SpeedChartComponent } from './speed-chart.component';

it('draws the last 15 speeds, one every half second while it runs', async () => {
  vi.useFakeTimers();
  const lineTo = vi.spyOn(CanvasRenderingContext2D.prototype, 'lineTo');
  const fixture = TestBed.createComponent(SpeedChartComponent);
  const pointsOf = async (milliseconds: number) => {
    lineTo.mockClear();
    await vi.advanceTimersByTimeAsync(milliseconds);
    return lineTo.mock.calls;
  };
  fixture.componentRef.setInput('speed', 2);
  fixture.detectChanges();

  // A single speed is also the highest one, so its point lies at the top.
  expect(await pointsOf(500)).toEqual([[30, 0]]);
  fixture.componentRef.setInput('speed', 4);
  fixture.detectChanges();
  // The highest speed is now 4, so the earlier 2 drops to half of the 200 units: y is 100.
  expect(await pointsOf(500)).toEqual([
    [30, 100],
    [45, 0],
  ]);
  await pointsOf(20 * 500);
  const last = await pointsOf(500);
  expect(last).toHaveLength(15);
  // The fifteenth point stands at 30 + 14 * 15 = 240.
  expect(last.at(-1)).toEqual([240, 0]);

  fixture.componentRef.setInput('isRunning', false);
  fixture.detectChanges();
  expect(await pointsOf(2000)).toEqual([]);
  vi.useRealTimers();
});
