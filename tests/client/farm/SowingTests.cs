using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests on which fields seeds are sown that the player drags out of the panel.</summary>
public sealed class SowingTests : FarmGameTests
{
    [Fact]
    public void DraggedSeedsAreSownWhenTheyReachTheClickedField()
    {
        ClickAndWait(Fields[0]);
        var corn = ScreenController.Instance.GetTopScreen<FarmScreen>()!.Tools.ElementAt(1);
        // No field is sown before the seeds reach the field for which the panel was opened.
        var at = App.Center(corn.Rect);
        App.Press(at);
        bool isTipPutAway = false;
        Move(GetScreenPosition(Fields[2]));
        Assert.True(isTipPutAway);
        Assert.Contains(Scene.UI.Object.AllBelow<Label>().ToArray(), label => label.Text == "Begin here");
        Move(GetScreenPosition(Fields[0]));
        Assert.DoesNotContain(Scene.UI.Object.AllBelow<Label>().ToArray(), label => label.Text == "Begin here");
        Move(GetScreenPosition(Fields[1]));
        App.Release();
        App.Frames();
        Assert.All(Fields[..3], field => Assert.Equal("corn", field.Recipes!.RecipeFromSlot(0)!.rewards[0].item!.name));
        App.Advance(1);
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());

        void Move(Vector2 to)
        {
            for (int i = 1; i <= 8; i++)
            {
                App.MoveTo(Vector2.Lerp(at, to, i / 8f));
                App.Frames(2);
                isTipPutAway |= SoundEmitters.Runtime.Any(emitter => emitter.ClipGUID?.StartsWith("pageBack") == true);
            }
            at = to;
        }
    }

    /// <summary>The player drags seeds over other fields, but not over the field for which the panel was opened.</summary>
    /// <param name="isOverField">Whether the drag ends over a field. Otherwise it ends beside the fields.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void SeedsForOtherFieldsAreSownOnlyIfDroppedOnAField(bool isOverField)
    {
        FarmEntityBehaviour[] fields = [.. Fields.OrderBy(field => GetScreenPosition(field).Y)];
        ClickAndWait(fields[^1]);
        var corn = ScreenController.Instance.GetTopScreen<FarmScreen>()!.Tools.ElementAt(1);
        var beside = GetScreenPosition(fields[0]) + new Vector2(260, 0);
        App.Drag(8, [App.Center(corn.Rect), GetScreenPosition(fields[0]), GetScreenPosition(fields[1]), .. isOverField ? (Vector2[])[] : [beside]]);
        App.Frames();
        Assert.Equal(isOverField ? fields[..2] : [], fields.Where(field => !field.Recipes!.IsEmpty));
        App.Advance(1.5f);
        Assert.Equal(!isOverField, SaysBeginHere());
        App.Advance(1);
        Assert.False(SaysBeginHere());

        static bool SaysBeginHere() => Scene.UI.Object.AllBelow<Label>().ToArray().Any(label => label.Text == "Begin here");
    }

    /// <summary>A drag straight to the clicked field leaves the fields on the way empty. A drag with a detour sows all fields that it touches.</summary>
    /// <param name="how">A description of the drag, for the failure message.</param>
    /// <param name="clicked">The index of the field for which the panel is opened.</param>
    /// <param name="path">The indices of the fields to which the player drags the seeds, one after another.</param>
    /// <param name="sown">The indices of the fields that are sown.</param>
    [Theory]
    [InlineData("straight", 0, new[] { 0 }, new[] { 0 })]
    [InlineData("straight and on", 0, new[] { 0, 1, 2 }, new[] { 0, 1, 2 })]
    [InlineData("straight and on, so fast that the pointer skips a field", 0, new[] { 0, 2 }, new[] { 0, 1, 2 })]
    [InlineData("round, to the clicked one", 0, new[] { 5, 2, 1, 0 }, new[] { 0, 1, 2, 5 })]
    [InlineData("along a row, to the clicked one", 4, new[] { 5, 4 }, new[] { 4, 5 })]
    [InlineData("over two others, to the clicked one behind them", 0, new[] { 5, 4, 0 }, new[] { 0, 4, 5 })]
    [InlineData("to and fro, by the clicked one", 1, new[] { 5, 4, 3, 0, 1, 2 }, new[] { 0, 1, 2, 3, 4, 5 })]
    [InlineData("round the clicked one, and back to it", 4, new[] { 3, 0, 1, 4 }, new[] { 0, 1, 3, 4 })]
    public void DraggedSeedsAreSownOnTheIntendedFields(string how, int clicked, int[] path, int[] sown)
    {
        foreach (int steps in (int[])[1, 20])
        {
            ClickAndWait(Fields[clicked]);
            var corn = ScreenController.Instance.GetTopScreen<FarmScreen>()!.Tools.ElementAt(1);
            App.Drag(steps, [App.Center(corn.Rect), .. path.Select(field => GetScreenPosition(Fields[field]))]);
            App.Advance(1);
            Assert.True(sown.SequenceEqual(Enumerable.Range(0, Fields.Length).Where(field => !Fields[field].Recipes!.IsEmpty)), $"{how}, {steps} steps");
            Game.RestartLater(Duration.Minutes(10));
            new Recipes.CollectRecipes { list = [.. sown.Select(field => new Recipes.BuildingSlotInfo(Fields[field].SceneId, 0))] }.Run();
        }
    }

    /// <summary>On its way to the clicked field, the drag can pass over other fields, which must not be sown.</summary>
    /// <param name="corner">The quarter of the clicked field in which the drag ends, from 0 to 3.</param>
    [Theory]
    [InlineData(0), InlineData(1), InlineData(2), InlineData(3)]
    public void SeedsDraggedStraightToTheClickedFieldAreSownOnlyThere(int corner)
    {
        var sown = new List<FarmEntityBehaviour>();
        foreach (var field in Fields.OrderByDescending(field => GetScreenPosition(field).Y))
        {
            sown.Add(field);
            ClickAndWait(field);
            var end = field.RectInt.ToFloatRect().Center + new Vector2(corner % 2 - .5f, corner / 2 - .5f) * field.RectInt.width / 2;
            App.Drag(20, App.Center(((FarmScreen)Top).Tools.First().Rect), WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(end)));
            App.Advance(1);
            Assert.Equal(Fields.Where(sown.Contains), Fields.Where(field => !field.Recipes!.IsEmpty));
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Advance(.6f);
        }
    }

    /// <summary>The player drags seeds to the clicked field, with a slight turn at a neighbouring field.</summary>
    [Fact]
    public void SeedsDraggedInACurveAreSownOnBothFields()
    {
        // This test needs a path with only a slight turn. At this level, the panel has so many crops that the drag begins far enough to the side.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 30);
        ClickAndWait(Fields[0]);
        App.Drag(20, App.Center(((FarmScreen)Top).Tools.First().Rect), GetScreenPosition(Fields[3]), GetScreenPosition(Fields[0]));
        App.Advance(1);
        Assert.Equal([Fields[0], Fields[3]], Fields.Where(field => !field.Recipes!.IsEmpty));
    }

    /// <summary>The sowing waits until the server has responded to an earlier request.</summary>
    [Fact]
    public void AFieldThatIsPressedWhileTheServerIsBusyIsSownLater()
    {
        ClickAndWait(Fields[0]);
        new ServerQuestion().Run();
        App.Stall(() =>
        {
            App.Click(GetScreenPosition(Fields[0]));
            App.Click(GetScreenPosition(Fields[1]));
        });
        App.Advance(1);
        Assert.Equal([Fields[0], Fields[1]], Fields.Where(field => !field.Recipes!.IsEmpty));
    }

    /// <summary>The next press begins while the picture of the seeds still shrinks after the previous one.</summary>
    [Fact]
    public void SeedsAreVisibleAtEachQuickPress()
    {
        ClickAndWait(Fields[0]);
        foreach (var field in Fields[..3])
        {
            App.Press(GetScreenPosition(field));
            App.Frames();
            Assert.NotNull(Top.Object.GetBelow<ToolPicture>());
            App.Release();
            App.Frames();
        }
    }

    /// <summary>A message box opens above the panel while the player is still holding the seeds. That ends the sweep.</summary>
    [Fact]
    public void PanelClosesAfterSowingEvenBehindAMessageBox()
    {
        ClickAndWait(Fields[0]);
        Vector2[] path = [App.Center(((FarmScreen)Top).Tools.First().Rect), .. Fields.Select(GetScreenPosition)];
        App.Press(path[0]);
        for (int i = 1; i < path.Length; i++)
            for (int step = 1; step <= 4; step++)
                App.MoveTo(Vector2.Lerp(path[i - 1], path[i], step / 4f));
        MessageBoxPopup.ShowMessage((LString)"News").Forget();
        App.Until(() => Top is MessageBoxPopup);
        App.Release();
        App.Advance(1);
        App.Await(ScreenController.Instance.PopScreen<MessageBoxPopup>());
        App.Advance(1);
        Assert.All(Fields, field => Assert.False(field.Recipes!.IsEmpty));
        Assert.IsType<MainScreen>(Top);
    }
}
