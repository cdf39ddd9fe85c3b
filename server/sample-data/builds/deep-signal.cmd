@echo off
rem Deep Signal for Windows: find the wreck by its echo before the air runs out.
title Deep Signal
:dive
set /a wreck_x=%random% %% 20 + 1, wreck_y=%random% %% 20 + 1, air=12
cls
echo.
echo   DEEP SIGNAL
echo   Somewhere below lies a wreck, in a field of 20 by 20. You have %air% pings.
echo.
:ping
set x=
set y=
set /p x="  Column 1 to 20 (Q goes home): "
if /i "%x%"=="q" exit /b
set /p y="  Row 1 to 20: "
set /a dx=x-wreck_x, dy=y-wreck_y, air-=1
if %dx% lss 0 set /a dx=-dx
if %dy% lss 0 set /a dy=-dy
set /a echo_time=dx+dy
if %echo_time%==0 goto found
if %air%==0 goto lost
echo   The echo takes %echo_time% seconds. %air% pings left.
echo.
goto ping
:found
echo   A hull! The sea gives it back.
pause
goto dive
:lost
echo   Out of air. It lay at column %wreck_x%, row %wreck_y%.
pause
goto dive
