using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

// Calculates the progress that the bar shows. The awards tab shows the same.
public sealed partial class SeasonPassMainProgress
{
    /// <summary>The player's progress, without points that are still flying to the bar.</summary>
    /// <param name="index">The stage that the player is working towards. If all stages are complete, this is the last one.</param>
    /// <param name="points">The player's points for this stage.</param>
    public readonly record struct StageState(int index, int points);

    /// <summary>Returns the progress that the bar must show now.</summary>
    public static StageState GetStageState(SeasonPassProgress season)
    {
        var stages = season.data.awardsData.awards;
        int points = FakeInventory.Item(ItemStack.SpecialItem(season.data.pointsItem, 1));
        bool areAllComplete = season.IsLastStage;
        if (areAllComplete)
            return new(stages.Length - 1, Math.Max(points, 0));
        int stage = season.lastCompletedStage + 1;
        // The points are negative if those that are still flying have completed a stage. For example, the player had 40 of 50 points and gets 15. The stage
        // is then complete, with 5 points left for the next one. Without the flying points, these are 5 - 15 = -10, so the bar shows 50 - 10 = 40 again.
        while (points < 0 && stage > 0)
        {
            stage--;
            points += stages[stage].points;
        }
        return new(stage, Math.Max(points, 0));
    }
}
