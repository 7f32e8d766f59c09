using System.Runtime.CompilerServices;
using Corvane.Gui.Games;

namespace Corvane.Client.Tests;

/// <summary>Tests that a restart frees the old world and its screens. One forgotten reference, such as a subscription, would keep them in memory.</summary>
public class LeftoverTests
{
    /// <summary>The situations in which the test restarts the game, and the actions that lead to them.</summary>
    static readonly (string Name, Action Open)[] Doings =
    [
        ("shop", () => ScreenController.Screen<ShopScreen>().Show().Forget()),
        ("orders", () => ScreenController.Screen<OrderBoardScreen>().Show().Forget()),
        ("fields", Tap<FarmEntityBehaviour>),
        ("animals", Tap<AnimalsEntityBehaviour>),
        ("mill", Tap<ManufactureEntityBehaviour>),
        ("question", () => MessageBoxPopup.ShowYesNo(GlobalKeys.Reward).Forget()),
        ("words over a house", () => SimpleBubble.ShowOver(Entities.First(), GlobalKeys.Reward)),
        ("a new field in the hand", () => ShopData.Instance.GetItem(GlobalConfigs.Instance.entities.field!)!
            .Spawn(ShopScreen.DefaultItemPosition, fromInventory: false, isPositionFix: true).Forget()),
        ("the sorting yard, between two screens", () => YardBackdrop.Show()),
        ("a reward in the air", () => DropSystem.Drop([ItemStack.Money(5)], default(Vector3))),
    ];

    static IEnumerable<PlayerEntityBehaviour> Entities => WorldController.Instance!.Home!.PlayerMap.PlayerEntities;

    [Fact]
    public void ARestartFreesTheWorldAndAllScreens()
    {
        using var game = new StartedGame();
        var kept = new List<string>();
        foreach (var (name, open) in Doings)
        {
            open();
            game.App.Advance(1.5f);
            var old = Remember();
            game.App.Await(Initialization.RestartGame());
            game.App.Advance(2);
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GC.Collect();
            kept.AddRange(old.Where(scene => scene.Reference.IsAlive).Select(scene => $"{name}: {scene.Name}"));
        }
        Assert.Empty(kept);
    }

    static void Tap<T>() where T : PlayerEntityBehaviour => Entities.OfType<T>().First().Tap();

    /// <summary>Returns weak references to all scenes. This is a method of its own, so that the test doesn't keep the scenes in memory.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static List<(string Name, WeakReference Reference)> Remember()
    {
        var scenes = new List<(string, WeakReference)>();
        foreach (var scene in App.Scenes.Loaded)
            scenes.Add((scene.Name, new(scene)));
        return scenes;
    }
}
