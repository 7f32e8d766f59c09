using Corvane.Gui.Events;
using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that play rounds of the Great Sort, the event with the tile puzzle. Each test begins on the event's main screen.</summary>
/// <remarks><see cref="SkipSorting"/> ends most rounds.</remarks>
public abstract class GreatSortEventTests : GameTests
{
    /// <summary>The points for the first and for the second won round.</summary>
    /// <remarks>A round gives 40 points, and 2 for each of five unused moves. The second win in a row counts 1.25 times.</remarks>
    private protected const int FirstScore = 50, SecondScore = 63;

    /// <summary>The number of moves with which the player can continue a lost round.</summary>
    private protected const int ExtraMoves = 5;

    /// <summary>The time from the first day of <see cref="TestCalendar"/> to the middle of the event's first day.</summary>
    static readonly TimeSpan ToEvent = TimeSpan.FromDays(15);

    private protected GreatSortEventTests()
        : base(new(frameTime: .1f, events: true, prepare: () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay + ToEvent))
        {
            Ending = () => GameTime.Clock = new TestCalendar(TestCalendar.ToFirstDay),
        })
    {
        Game.RestartLater(Duration.Zero, wallet => (wallet.level, wallet.currency[CurrencyType.Cash].count) = (12, 100));
        App.Until(() => PromoSystem.GameEvents.OfType<BlastEventPromoBehaviour>().Any(promo => promo.Progress != null));
        // Plays the tutorials that introduce the event to every new player.
        new TutorialPlayer(App).PlayUntil(() => Top is MinigamesMainScreen { Locked: false } && !TutorialSystem.active);
        new FinishTutorials().Run();
    }

    private protected static BlastEventPromoBehaviour Event => PromoSystem.AllEvents.OfType<BlastEventPromoBehaviour>().Single();
    private protected static BlastEventPromoProgress Progress => Event.Progress!;

    /// <summary>The number of rounds that the player can lose until new lives arrive.</summary>
    private protected static int Lives => Event.Life.amount;

    private protected void OpenMainScreen() => App.Await(Event.ShowMainScreen(Event.CreateScreenData(autoShow: false)));

    private protected BlastEventScreen BeginRound()
    {
        App.Click(((MinigamesMainScreen)Top).PlayButton.Rect);
        App.Until(() => Top is BlastEventScreen { State: BlastScreen.StateType.Idle, Locked: false });
        return (BlastEventScreen)Top;
    }

    /// <summary>Wins the current round with five unused moves. Doesn't wait for the screen that shows the result.</summary>
    private protected static void FinishRound() => new SkipSorting { moves = 5, wins = true }.Run();

    /// <summary>Wins a round, and returns to the event's main screen.</summary>
    private protected void WinRound()
    {
        BeginRound();
        FinishRound();
        App.Until(() => Top is BlastEventWinScreen { Locked: false } && !ScreenController.Instance.Locked);
        App.Click(((BlastEventWinScreen)Top).ContinueButton.Rect);
        OpenBoxes();
    }

    /// <summary>Opens the boxes with awards that appear one after the other, until the event's main screen has been open for two seconds.</summary>
    void OpenBoxes()
    {
        float quiet = 0;
        while (quiet < 2)
        {
            App.Advance(.5f);
            if (Top is BlastEventAwardScreen)
                App.OpenBox();
            bool isQuiet = Top is MinigamesMainScreen { Locked: false } && !ScreenController.Instance.Locked;
            quiet = isQuiet ? quiet + .5f : 0;
        }
    }

    /// <summary>Uses up the moves of the current round. The game then offers more.</summary>
    private protected BlastEventMovesScreen RunOutOfMoves()
    {
        new SkipSorting().Run();
        // The first time in an event, a tutorial about the free moves then starts. It covers the buttons, so tests click at their positions.
        return WaitFor<BlastEventMovesScreen>();
    }
}
