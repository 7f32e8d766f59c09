/*
 * Draws a button that calls the notification service's FillSchedule, but only while that service
 * exists and is enabled.
 */
using Corvane.Services;

namespace Cheats.Widgets;

public sealed class NotificationsCheats() : BaseCheatWidget(weight: 12)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (NotificationService.instance is { IsEnable: true } service && CheatButton(gui, "Schedule Notifications"))
            service.FillSchedule();
    }
}
