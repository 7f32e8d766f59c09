using System.Numerics;
using BenchmarkDotNet.Attributes;
using Corvane.Events;
using Corvane.Games;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Modules;
using Corvane.Story;
using Engine.Testing;

namespace Corvane.Bench;

/// <summary>Measures a click on the 9 x 9 board of the running event The Great Sort. The limit is 4 ms.</summary>
/// <remarks>The frame in which the mouse button is released includes the prediction, all reactions to the change, and the start of the animations.</remarks>
[Config(typeof(NothingDrawn)), WarmupCount(10), IterationCount(50), InvocationCount(1)]
public class GreatSortTap
{
    RunningGame _game = null!;
    BlastEventScreen _screen = null!;

    TestApp App => _game.App;

    static BlastEventPromoBehaviour Promo => PromoSystem.GameEvents.OfType<BlastEventPromoBehaviour>().Single();

    [GlobalSetup]
    public void Open()
    {
        _game = new(draws: true);
        TutorialSystem.Lock();
        App.Await(new Begin().WaitForServerApprove());
        // Announcements of other events open automatically, so wait for them and close them.
        App.Advance(5);
        App.Await(ScreenController.Instance.CloseAllScreens());
        var round = Promo.Send(new Promotions.StartMinigame { data = Promo.Data });
        App.Await(round);
        var opening = ScreenController.Screen<BlastEventScreen>().Show((Promo, round.Result));
        App.Await(opening);
        _screen = opening.Result;
        App.Advance(5);
    }

    [GlobalCleanup]
    public void Close() => _game.Dispose();

    [IterationSetup(Target = nameof(ClickBesideTheBoard))]
    public void AimBeside()
    {
        LayBoard();
        App.Press(new Vector2(300, 60));
    }

    [IterationSetup(Target = nameof(ClickOnPieces))]
    public void AimAtPieces()
    {
        var level = LayBoard();
        var (_, cell) = level.field!.TilesAndPositions.First(at => level.CanRemove(at.tile, at.position));
        App.Press(App.Center(_screen.Board.GetView(cell)!.Object));
    }

    [Benchmark(Baseline = true)]
    public void ClickBesideTheBoard() => App.Release();

    [Benchmark]
    public void ClickOnPieces()
    {
        App.Release();
        if (Promo.Progress!.blastLevel!.moves == Begin.Moves)
            throw new InvalidOperationException("The click has removed no pieces from the board.");
    }

    /// <summary>Sets up a new board for the next click, and waits until all animations have ended.</summary>
    BlastLevel LayBoard()
    {
        App.Advance(3);
        App.Await(new Begin().WaitForServerApprove());
        App.Advance(1);
        return Promo.Progress!.blastLevel!;
    }

    /// <summary>Starts the event if it isn't running yet, and sets up the large board.</summary>
    sealed class Begin : Module<Promotions>.Request
    {
        public const int Moves = 1000;

        protected override void Process(Promotions promotions)
        {
            Inventory.Instance.level = 20;
            foreach (var id in Enum.GetValues<TutorialId>().Skip(1))
                Tutorial.Instance.tutorials[id] = (int)TutorialState.Completed;
            var data = GameData.All<BlastEventData>().First()!;
            if (!promotions.progress.ContainsKey(data))
            {
                var begun = PromoProgress.Create(data);
                promotions.progress[data] = begun;
                begun.OnAddedInModule();
            }
            var progress = (BlastEventPromoProgress)promotions.progress[data]!;
            progress.CreateLevel(GameData.All<BlastLevelData>().First(level => level!.name == "soapKite")!, 0);
            progress.blastLevel!.Start();
            progress.blastLevel.moves = Moves;
        }
    }
}
