using Corvane.Services;

namespace Cheats.Widgets;

/// <summary>Checks whether IronSource, the service that plays rewarded videos, was built into the game correctly. The result is in the log.</summary>
public sealed class IronSourceCheats() : BaseCheatWidget(weight: 9)
{
    protected override void OnDraw(DebugGui gui)
    {
        if (gui.Button("IronSource validate integration"))
            IronSourceHandler.Instance.ValidateIntegration();
    }
}
