using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Services;

namespace Corvane.Games;

/// <summary>Shows developers the state of the current race in a corner of the screen.</summary>
public sealed class RaceStatus() : StatusDisplay("System info")
{
    protected override (string Text, bool IsGood) Read() => (ScreenController.Instance.GetTopScreen<PlaneMiniGameScreen>()?.DescribeRace() ?? "", false);
}
