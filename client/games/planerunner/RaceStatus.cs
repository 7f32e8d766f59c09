using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Services;

namespace Corvane.Games;

/// <summary>What developers see of a race while they fly it.</summary>
public sealed class RaceStatus() : StatusDisplay("System info")
{
    protected override (string Text, bool IsGood) Read() => (ScreenController.Instance.GetTopScreen<PlaneMiniGameScreen>()?.DescribeRace() ?? "", false);
}
