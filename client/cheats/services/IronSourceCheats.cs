using Corvane.Services;

namespace Cheats.Widgets;

public sealed class IronSourceCheats : BaseCheatWidget
{
    public override float Weight => 9;

    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("IronSource validate integration"))
            IronSourceHandler.Instance.ValidateIntegration();
    }
}
