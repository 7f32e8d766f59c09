using Corvane.Kit;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests that changes of the farm are undone if the server refuses them or can't save them.</summary>
public sealed class RefusedEditingTests : EditingGameTests
{
    [Fact]
    public void RefusedMoveIsReportedAndUndone() => CheckRefusal(cell =>
    {
        Lift(Field);
        Drag(Field, cell);
        return Tool.ApplyButton;
    });

    [Fact]
    public void RefusedPurchaseIsReportedAndUndone() => CheckRefusal(StartPlacingAFlowerBed);

    [Fact]
    public void RefusedPlacingFromStorageIsReportedAndUndone() => CheckRefusal(StartPlacingAFlowerBed, storedBeds: 1);

    [Fact]
    public void RefusedRoadIsReportedAndUndone() => CheckRefusal(cell =>
    {
        LayRoad(cell);
        return MainScreen.Instance!.EditRoadTool.ApplyButton;
    });

    [Fact]
    public void ChangeThatCantBeSavedIsUndone()
    {
        GetRich(storedBeds: 1);
        OpenShop("decor");
        var bed = ChooseInShop("flowerBed");
        ClickAndWait(Tool.ApplyButton.Rect);
        Lift(bed);
        // The server can't write the saved game, because a folder has the name of its new file.
        string obstacle = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!) + ".new";
        Directory.CreateDirectory(obstacle);
        App.ExpectErrors(() => App.Click(Tool.InventoryButton.Rect));
        Game.TryAgain(() => Directory.Delete(obstacle));
        App.Advance(1);
        Assert.Single(Scene.PlayerMap.PlayerEntities.OfType<FarmDecorEntityBehaviour>());
        Assert.Equal(0, Wallet.Count(ItemStack.FarmDecor(FlowerBed, 1)));
    }

    /// <summary>Makes a change on ground where the client sees wild grass that the server doesn't know, so that the server refuses the change.</summary>
    /// <param name="prepare">Prepares the change in this cell, and returns the button that confirms it.</param>
    /// <param name="storedBeds">The number of flower beds that the player has in storage.</param>
    void CheckRefusal(Func<Vector2Int, BlockButton> prepare, int storedBeds = 0)
    {
        GetRich(storedBeds);
        var cell = FindFreePosition(Field);
        ShowUnknownGrass(new(cell.x, cell.y, 2, 2));
        string before = DescribeFarm(cell);
        var confirm = prepare(cell);
        Assert.Throws<LoggedErrorException>(() => App.Click(confirm.Rect));
        Game.TryAgain();
        App.Advance(1);
        Assert.Equal(before, DescribeFarm(cell));
    }

    /// <summary>Takes a flower bed from the shop, or from storage if there is one, and drags it to a cell.</summary>
    BlockButton StartPlacingAFlowerBed(Vector2Int cell)
    {
        OpenShop("decor");
        Drag(ChooseInShop("flowerBed"), cell);
        return Tool.ApplyButton;
    }

    /// <summary>Adds wild grass to the scene, but not to the profile.</summary>
    void ShowUnknownGrass(RectInt area)
    {
        foreach (var cell in area.Cells)
        {
            var uniqueId = (SceneId)(cell.x * 100 + cell.y);
            var tuft = GameSceneGrass.Get()!.Object.AddChild(new GrassEntityBehaviour(uniqueId, GrassData.Instance!.entities[0]));
            tuft.position = cell.ToVector2();
            App.Await(tuft.Spawn(Scene));
        }
    }

    /// <summary>Describes the objects on the farm, the road in one cell, and how many coins and stored flower beds the player has.</summary>
    static string DescribeFarm(Vector2Int cell)
    {
        bool hasRoad = RoadBehaviour.TryGetRoadLevel(cell, out var road);
        var objects = Scene.PlayerMap.PlayerEntities
            .Select(entity => $"{entity.Data.name} at {entity.position}, occupies its cells: {entity == Scene.PlayerMap.GetEntity(entity.position)}");
        return string.Join('\n',
        [
            $"{Wallet.money} coins, {Wallet.Count(ItemStack.FarmDecor(FlowerBed, 1))} flower beds, road: {hasRoad} {road}",
            .. objects.Order()
        ]);
    }
}
