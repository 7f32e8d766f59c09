using Corvane.Services;

namespace Cheats.Widgets;

public sealed class IronSourceCheats() : BaseCheatWidget(weight: 9)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("IronSource validate integration"))
            IronSourceHandler.Instance.ValidateIntegration();
    }
}
