using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests how the player moves fields. A field returns to its old position unless the player confirms the new one.</summary>
public sealed class MovingTests : EditingGameTests
{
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
            App.MoveTo(GetScreenPosition(GetMiddle(field, free)));
            App.Frames(2);
            App.Release();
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

    /// <summary>The edit buttons appear only when the player has stopped dragging the field.</summary>
    [Fact]
    public void ClicksWhereTheEditButtonsWillAppearMoveNothing()
    {
        var field = Field;
        Lift(field);
        var (button, free) = (App.Center(Tool.ApplyButton.Rect), FindFreePosition(field));
        // Clicks a little later each time, until the button is there. The click then confirms the move and ends the tool.
        for (float pause = 0; Tool.Entity != null; pause += .05f)
        {
            Assert.True(pause < .25f, "The edit buttons haven't appeared");
            App.Press(GetScreenPosition(field));
            App.Advance(.3f);
            App.MoveTo(GetScreenPosition(GetMiddle(field, free)));
            App.Frames(2);
            App.Release();
            App.Advance(pause);
            App.Click(button);
            App.Advance(.5f);
            Assert.Equal(free.ToVector2(), field.position);
        }
    }

    [Fact]
    public void CameraMovesWhileAFieldIsHeldAtTheWindowEdge()
    {
        // The window is 1280 pixels wide.
        Vector2 rightEdge = new(1262, 400), middle = new(640, 400);
        var field = Field;
        var camera = WorldController.Instance!.CameraController;
        var start = camera.Focus;
        PressAndLift(field);
        App.MoveTo(rightEdge);
        App.Advance(.6f);
        float movedCells = Vector2.Distance(start, camera.Focus);
        Assert.InRange(movedCells, 1, 30);
        // Although the camera moves, the field stays under the pointer.
        float pixelsToPointer = Vector2.Distance(rightEdge, GetScreenPosition(field));
        Assert.InRange(pixelsToPointer, 0, 120);

        App.MoveTo(middle);
        App.Advance(.5f);
        var rest = camera.Focus;
        App.Advance(.5f);
        Assert.Equal(rest, camera.Focus);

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
}
