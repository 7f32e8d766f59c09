/*
 * Offers buttons that open the windows of the game, and shows three towers and two goal trucks
 * directly on the page. Create starts the sample game before it constructs the page. The task of
 * each button lasts until its window closes, but Open forgets that task, so the page does not wait
 * for it.
 */
using Corvane.Gui.Games;

namespace Corvane.Gallery;

/// <summary>Shows the windows of the sorting yard and its event. The board itself is visible only in the game, because a round needs a town.</summary>
public sealed class SortingPage : GamePage
{
    [Template("Gallery/Games/Sorting yard")]
    public static async Task<SortingPage> Create()
    {
        await SampleGame.StartAsync();
        return new();
    }

    protected override void Fill()
    {
        // The last button passes no event, only three pieces of the first expendable item in the
        // game data. The cast gives the null a type, and with it the tuple.
        Add("Windows", Line(
            Open("Before a round", () => ScreenController.Screen<BlastStartScreen>().Show().WaitForClose()),
            Open("How a day works", () => ScreenController.Screen<BlastDailyTipScreen>().Show().WaitForClose()),
            Open("How the event works", () => ScreenController.Screen<BlastEventTipScreen>().Show().WaitForClose()),
            Open("A rake", () => ScreenController.Screen<BlastEventBuyScreen>()
                .Show(((IEventPromoBehavior?)null, ItemStack.BlastExpendable(GameData.All<BlastExpendableItemData>().First()!, 3)))
                .WaitForClose())));
        Add("The tower of a day: locked, in progress, complete\n", Line(Tower(0, unlocked: false), Tower(5), Tower(8)));
        Add("The goals of a round", Line(new GoalTruck("23", "tin", "oldNews", "bandedBox", "pumpkin"), new GoalTruck("24")));
    }

    static BlockButton Open(string text, Func<Task> open) =>
        new(Tone.Leaf, text) { FontSize = 32, Clicked = () => open().Forget(), Rect = { Size = new(400, 84) } };

    static BlastDailyView Tower(int count, bool unlocked = true)
    {
        var tower = new BlastDailyView { Rect = { Size = new(540, 856) } };
        // Starts the countdown to the next day.
        tower.Setup();
        tower.SetState(count, unlocked);
        return tower;
    }
}
