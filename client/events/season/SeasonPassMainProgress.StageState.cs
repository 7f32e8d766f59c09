using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

// Calculates the progress that the bar shows.
public sealed partial class SeasonPassMainProgress
{
    /// <summary>A stage, and the player's points for it. Points that are still flying to the bar don't count.</summary>
    /// <param name="index">The index of the stage that the player is working towards, or of the last one if all stages are complete.</param>
    public readonly record struct StageState(int index, int points);

    /// <summary>Returns the progress that the bar must show now. The awards tab shows the same.</summary>
    public static StageState GetStageState(SeasonPassProgress season)
    {
        var stages = season.data.awardsData.awards;
        int stage = season.lastCompletedStage + 1;
        // The points in the wallet, minus those that are still flying. This can be negative, because a stage spends its points as soon as it is complete.
        int points = FakeInventory.Item(ItemStack.SpecialItem(season.data.pointsItem, 1));
        // After the last stage, the bar stays full, and its text is the number of points that the player has left.
        if (stage >= stages.Length)
            return new(stages.Length - 1, Math.Max(points, 0));
        // Go back to the stage that the bar showed before the flying points. For example, the player had 40 of 50 points and gets 15. This completes the
        // stage, and leaves 5 points in the wallet. Without the flying points, these are 5 - 15 = -10. With the 50 points of the stage, they are 40 again.
        while (points < 0 && stage > 0)
        {
            stage--;
            points += stages[stage].points;
        }
        return new(stage, Math.Max(points, 0));
    }
}
