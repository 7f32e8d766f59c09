using Corvane.Gui.Games;
using Corvane.Modules;
using Corvane.Spending;
using System.Runtime.CompilerServices;

namespace Corvane.Client.Tests;

public sealed class ExpeditionMapTests
{
    static ExpeditionAvatar Avatar => ExpeditionAvatar.Get()!;

    static IEnumerable<ExpeditionObstacleBehaviour> Nearest => ExpeditionPlayerMap.Get()!.Entities.OfType<ExpeditionObstacleBehaviour>()
        .Where(thing => thing is { Spawned: true, IsDiscovered: true }).OrderBy(thing => Vector3.Distance(thing.Object.WorldPosition, Avatar.AvatarPosition));

    [Fact]
    public void WhatIsInTheWayIsClearedWithTwoClicksAndOpensTheLandBehindIt()
    {
        using var game = new StartedGame();
        new Traveller(game).SetOff();
        int energy = Inventory.InstanceReadonly.expeditionEnergy;
        var thing = Nearest.First();
        Click(thing);
        game.App.Advance(.5f);
        Assert.True(thing.ObstacleTooltip!.Shown);
        Click(thing);
        game.App.Until(() => !thing.Spawned, 20);
        Assert.Equal(energy - thing.Data.EnergyCost.amount, Inventory.InstanceReadonly.expeditionEnergy);
        Assert.True(ExpeditionScenes.InstanceReadonly.IsCleared(Traveller.Scene.SceneData, thing.SceneId));
        Assert.All(thing.Cells, cell => Assert.True(ExpeditionSceneGrid.Get()![cell].CanMoveAvatar));

        // Where something still stands, nobody goes.
        var place = Avatar.LastPosition;
        game.App.Click(Look(ExpeditionSceneGrid.GetCellCenter(thing.Position)));
        game.App.Until(() => Avatar.LastPosition == thing.Position, 10);
        Assert.NotEqual(place, Avatar.LastPosition);

        void Click(ExpeditionObstacleBehaviour what) => game.App.Click(Look(what.Object.WorldPosition + new Vector3(0, .1f, 0)));
    }

    /// <summary>The camp, two lanterns, the workshop, a bridge that takes its time, and the stairs.</summary>
    [Fact]
    public void ClicksLeadFromTheCampToTheSlate()
    {
        using var game = new StartedGame(frameTime: .1f);
        game.RestartLater(Duration.Zero, wallet => wallet.level = 16);
        new Traveller(game).SetOff();
        new Explorer(game).PlayUntil(ExpeditionSystem.Here!.Data[(FileId)111]!);
    }

    [Fact]
    public void WhoLacksEnergyIsOfferedSomeAndCanGoOn()
    {
        using var game = new StartedGame();
        new Traveller(game).SetOff(energy: 0, all: true);
        var thing = Nearest.First();
        ExpeditionSceneDemolitionQueue.Get()!.AddToQueue(thing);
        var counter = MainScreen.Instance!.Part<ExpeditionUIRoot>().Energy;
        game.App.Until(() => counter.Tooltip is { Object.IsLive: true }, 20);
        game.App.Until(() => !ExpeditionSceneDemolitionQueue.Get()!.IsActive);
        game.App.Advance(.5f);
        game.App.Click(counter.Tooltip!.DynamicOfferButton.Rect);
        game.App.Until(() => Inventory.InstanceReadonly.expeditionEnergy > 0);
        ExpeditionSceneDemolitionQueue.Get()!.AddToQueue(thing);
        game.App.Until(() => !thing.Spawned, 20);
    }

    [Fact]
    public void WhatIsFoundOnTheWayIsNotForSale()
    {
        using var game = new StartedGame();
        var answer = UserGlobal.EnsureEnough(ItemStack.ExpeditionCommonItem(GameData.All<ExpeditionCommonItemData>().First(), 2), LocationType.Expedition);
        game.App.Until(() => ScreenController.Instance.Peek() is ExpeditionResourcesPopup);
        Assert.False(game.App.Await(answer));
    }

    [Fact]
    public void NothingIsLeftOfAJourneyAtHome()
    {
        using var game = new StartedGame();
        var traveller = new Traveller(game);
        var kept = new List<WeakReference>();
        for (int i = 0; i < 4; i++)
        {
            traveller.SetOff();
            kept.Add(Remember());
            traveller.GoHome();
        }
        traveller.SetOff();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.Equal(0, kept.Count(scene => scene.IsAlive));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference Remember() => new(WorldController.Instance!.CurrentScene);

    static Vector2 Look(Vector3 place) => WorldController.Instance!.WorldToScreenPos(place);
}
