using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>How a season ended.</summary>
public static class SeasonPassEndScreen
{
    static readonly Lkey Header = "All lanterns are lit";
    static readonly Lkey Awards = "The walk is over. This was still waiting for you.";
    static readonly Lkey NoAwards = "The walk is over. The next one begins soon.";

    /// <returns>Ends when the player has seen it.</returns>
    public static Task Show(SeasonPassData season, IReadOnlyList<ItemStack> rewards) => rewards.Count > 0
        ? ScreenController.Screen<AwardsScreen>().Show<AwardsScreen, (ItemStack[], LString?, LString?)>(([.. rewards], Header, Awards)).WaitForClose()
        : MessageBoxPopup.ShowOk(NoAwards, title: season.caption);
}
