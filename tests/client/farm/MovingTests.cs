using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests how the player moves fields. A field returns to its old position unless the player confirms the new one.</summary>
public sealed class MovingTests : EditingGameTests
{
    static WorldCameraController Camera => WorldController.Instance!.CameraController;

    /// <summary>A screen position near the middle of the window, where the camera doesn't move.</summary>
    static Vector2 MiddleOfWindow => new(Engine.App.Window.Size.X / 2, 400);

    [Fact]
    public void FieldMovesOnlyIfThePlayerConfirms()
    {
        var field = Field;
        var home = field.position;
        Assert.True(EntityPlaceChecker.TryFindPositionNear(field, radius: 20, out var free));
        DragAndClick(Tool.CancelButton);
        Assert.Equal(home, field.position);

        DragAndClick(Tool.ApplyButton);
        Assert.Equal(free.ToVector2(), field.position);
        Assert.Equal(free.ToVector2(), new(field.profileEntity!.x, field.profileEntity.y));
        Assert.Same(field, Scene.PlayerMap.GetEntity(free.ToVector2()));
        Assert.Null(Scene.PlayerMap.GetEntity(home));

        // The player drags the field with the same press that lifts it.
        void DragAndClick(BlockButton button)
        {
            PressAndLift(field);
            DropAt(field, free);
            Assert.Equal(free.ToVector2(), field.position);
            ClickAndWait(button.Rect);
        }
    }

    /// <summary>The player drops a field outside the farm. The game moves it back onto the farm, but the player cancels before it has arrived.</summary>
    [Fact]
    public void CancelledMoveReturnsTheFieldImmediately()
    {
        var field = Field;
        var (home, worldPosition) = (field.position, field.Object.WorldPosition);
        var outside = new Vector2(Grid.Rect.x - 6, home.Y);
        PressAndLift(field);
        App.MoveTo(GetScreenPosition(outside));
        App.Release();
        // The field needs more frames than these to return to the farm.
        App.Frames(5);
        Assert.NotEqual(home, field.position);
        App.Press(Key.Escape);
        App.Advance(2);
        Assert.Equal((home, worldPosition), (field.position, field.Object.WorldPosition));
        Assert.Same(field, Scene.PlayerMap.GetEntity(home));
    }

    [Fact]
    public void UnconfirmedMoveIsUndoneByARestart()
    {
        var before = Field.RectInt;
        Move(Field, FindFreePosition(Field));
        Game.RestartLater(Duration.Zero);
        Assert.Equal(before, Field.RectInt);
    }

    [Fact]
    public void TurnedFieldStaysTurnedWhenItsPlaceIsConfirmed()
    {
        var field = Field;
        Lift(field);
        App.Click(Tool.FlipButton.Rect);
        ClickAndWait(Tool.ApplyButton.Rect);
        AssertIsTurned();

        // The player moves the field later, without turning it again.
        Move(field, FindFreePosition(field));
        ClickAndWait(Tool.ApplyButton.Rect);
        AssertIsTurned();

        void AssertIsTurned()
        {
            Assert.True(field.Flip);
            Assert.True(field.profileEntity!.d, "The profile doesn't contain the field's direction");
        }
    }

    [Fact]
    public void ClicksOnTheArrowsAroundAFieldDontMoveIt()
    {
        const float toMiddleOfArrow = 1.4f;
        var field = Field;
        Lift(field);
        var ground = field.RectInt.ToFloatRect();
        foreach (var direction in (Vector2[])[new(-1, 0), new(1, 0), new(0, -1), new(0, 1)])
        {
            App.Click(GetScreenPosition(ground.Center + direction * (ground.Size / 2 + new Vector2(toMiddleOfArrow))));
            App.Advance(.3f);
            Assert.Equal(ground.Min, field.position);
        }
    }

    /// <summary>While the player drags the field, the edit buttons are below the window. Afterwards, they slide up again.</summary>
    [Fact]
    public void ClicksWhereTheEditButtonsWillAppearMoveNothing()
    {
        // The time in which the buttons slide up or down, in seconds.
        const float slideTime = .25f;
        var field = Field;
        Lift(field);
        var (button, free) = (App.Center(Tool.ApplyButton.Rect), FindFreePosition(field));
        // Clicks a little later after each drop, until the button is there. That click confirms the move and ends the tool.
        for (float pause = 0; Tool.Entity != null; pause += .05f)
        {
            Assert.True(pause < slideTime, "The edit buttons haven't appeared");
            App.Press(GetScreenPosition(field));
            App.Advance(slideTime + .05f);
            DropAt(field, free);
            App.Advance(pause);
            App.Click(button);
            App.Advance(.5f);
            Assert.Equal(free.ToVector2(), field.position);
        }
    }

    [Fact]
    public void CameraMovesWhileAFieldIsHeldAtTheWindowEdge()
    {
        var field = Field;
        var start = Camera.Focus;
        var pointer = HoldAtWindowEdge(field);
        float movedCells = Vector2.Distance(start, Camera.Focus);
        Assert.InRange(movedCells, 1, 30);
        // Although the camera moves, the field stays under the pointer. It isn't exactly there, because it moves from cell to cell.
        float pixelsToPointer = Vector2.Distance(pointer, GetScreenPosition(field));
        Assert.InRange(pixelsToPointer, 0, 120);
    }

    [Fact]
    public void CameraStopsWhenTheFieldLeavesTheWindowEdge()
    {
        var field = Field;
        HoldAtWindowEdge(field);
        App.MoveTo(MiddleOfWindow);
        App.Advance(.5f);
        var rest = Camera.Focus;
        App.Advance(.5f);
        Assert.Equal(rest, Camera.Focus);

        // The move can still be cancelled, although the camera is elsewhere now.
        App.Release();
        App.Advance(.5f);
        ClickAndWait(Tool.CancelButton.Rect);
        Assert.Same(field, Scene.PlayerMap.GetEntity(field.position));
    }

    [Fact]
    public void NoScreenOpensAutomaticallyWhileThePlayerMovesSomething()
    {
        Lift(Field);
        bool hasRun = false;
        AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(() => Task.FromResult(hasRun = true)));
        App.Advance(2);
        Assert.False(hasRun);
        App.Press(Key.Escape);
        App.Advance(2);
        Assert.True(hasRun);
    }

    /// <summary>Moves the pointer, which holds a field, to another position, and releases it there.</summary>
    void DropAt(PlayerEntityBehaviour field, Vector2Int position)
    {
        App.MoveTo(GetScreenPosition(GetMiddle(field, position)));
        App.Frames(2);
        App.Release();
    }

    /// <summary>Lifts a field, and holds it near the right edge of the window for a moment. The camera moves in that direction meanwhile.</summary>
    /// <returns>The position of the pointer, which stays pressed.</returns>
    Vector2 HoldAtWindowEdge(PlayerEntityBehaviour field)
    {
        var edge = MiddleOfWindow with { X = Engine.App.Window.Size.X - 18 };
        PressAndLift(field);
        App.MoveTo(edge);
        App.Advance(.6f);
        return edge;
    }
}
