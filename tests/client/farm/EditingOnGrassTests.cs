using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how wild grass makes room for objects and roads, and that none grows while the player moves something.</summary>
public sealed class EditingOnGrassTests : EditingGameTests
{
    [Fact]
    public void WildGrassIsOnlyRemovedWhenAMoveIsConfirmed()
    {
        var free = FindFreePosition(Field);
        GrowGrass(free);
        var field = Field;
        var home = field.position;
        var tuft = Assert.IsType<GrassEntityBehaviour>(Grid.GetEntity(free.x, free.y));

        Move(field, free);
        ClickAndWait(Tool.CancelButton.Rect);
        Assert.Same(tuft, Grid.GetEntity(free.x, free.y));
        Assert.Same(field, Scene.PlayerMap.GetEntity(home));

        Move(field, free);
        ClickAndWait(Tool.ApplyButton.Rect);
        Assert.True(tuft.IsDestroyed);
        Assert.Empty(Grass.InstanceReadonly.entities);
        Assert.Same(field, Scene.PlayerMap.GetEntity(free.ToVector2()));
        Assert.Null(Scene.PlayerMap.GetEntity(home));
    }

    [Fact]
    public void RoadReplacesGrass()
    {
        var free = FindFreePosition(Field);
        GrowGrass(free);
        LayRoad(free);
        ClickAndWait(MainScreen.Instance!.EditRoadTool.ApplyButton.Rect);
        Assert.Empty(Grass.InstanceReadonly.entities);
        Assert.IsType<RoadBehaviour>(Grid.GetEntity(free.x, free.y));
    }

    /// <summary>The player can still cancel the move, so no grass may grow on the object's old position.</summary>
    [Fact]
    public void NoGrassGrowsWhileThePlayerMovesSomething()
    {
        Lift(Field);
        Game.GoTo(Grass.InstanceReadonly.spawnTime + Duration.Seconds(1));
        App.Advance(1);
        Assert.Empty(Grass.InstanceReadonly.entities);
        App.Press(Key.Escape);
        Game.GoTo(GameTime.time + Duration.Minutes(1));
        App.Advance(1);
        Assert.Single(Grass.InstanceReadonly.entities);
    }

    /// <summary>Restarts the game with a tuft of wild grass in this cell.</summary>
    void GrowGrass(Vector2Int cell) =>
        Game.RestartLater(Duration.Zero, grass: grass => grass.AddEntity(GrassData.Instance!.entities[0].itemId, cell.x, cell.y));
}
