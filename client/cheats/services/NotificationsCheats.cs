using Corvane.Services;

namespace Cheats.Widgets;

public sealed class NotificationsCheats() : BaseCheatWidget(weight: 12)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (NotificationService.instance is not { IsEnable: true } service || !gui.Button("Schedule Notifications"))
            return;
        service.FillSchedule();
        UpdateLastUsedWidget();
    }
}
