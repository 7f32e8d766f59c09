using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests on which fields seeds are sown that the player drags out of the panel.</summary>
/// <remarks>
/// The player sees the fields with these indices in this arrangement. The panel with the seeds opens below them.
/// <code>
///     0
///   3   1
///     4   2
///       5
/// </code>
/// </remarks>
public sealed class SowingTests : FarmGameTests
{
    /// <summary>The seeds on the open panel. New players can sow two crops.</summary>
    static ProductionItemView Wheat => ((FarmScreen)Top).Tools.First();

    /// <inheritdoc cref="Wheat"/>
    static ProductionItemView Corn => ((FarmScreen)Top).Tools.ElementAt(1);

    static FarmEntityBehaviour[] SownFields => [.. Fields.Where(IsSown)];

    /// <summary>Whether a text on the clicked field asks the player to drag the seeds to this field first.</summary>
    static bool SaysBeginHere => Scene.UI.Object.AllBelow<Label>().ToArray().Any(label => label.Text == "Begin here");

    /// <summary>Whether the tooltip of the dragged seeds is visible. It follows the pointer, and closes when the seeds reach a field.</summary>
    static bool HasTooltipAtPointer => Top.Object.GetBelow<ToolPicture>()?.Object.GetBelow<ProductionItemTooltip>() != null;

    [Fact]
    public void DraggedSeedsAreSownWhenTheyReachTheClickedField()
    {
        ClickAndWait(Fields[0]);
        var corn = App.Center(Corn.Rect);
        App.Press(corn);
        MoveSlowly(corn, GetScreenPosition(Fields[2]));
        Assert.True(SaysBeginHere);
        MoveSlowly(GetScreenPosition(Fields[2]), GetScreenPosition(Fields[0]));
        Assert.False(SaysBeginHere);
        MoveSlowly(GetScreenPosition(Fields[0]), GetScreenPosition(Fields[1]));
        App.Release();
        App.Frames();
        Assert.All(Fields[..3], field => Assert.Equal("corn", field.Recipes!.RecipeFromSlot(0)!.rewards[0].item!.name));
        App.Advance(1);
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>The tooltip follows the dragged seeds. When they reach a field, the player must also hear that it closes.</summary>
    [Fact]
    public void TooltipOfDraggedSeedsClosesWithASound()
    {
        ClickAndWait(Fields[0]);
        var corn = App.Center(Corn.Rect);
        var insidePanel = corn + new Vector2(0, 40);
        App.Press(corn);
        MoveSlowly(corn, insidePanel);
        Assert.True(HasTooltipAtPointer);

        // The sound is short, so it may have ended when the pointer arrives.
        bool wasHeard = false;
        MoveSlowly(insidePanel, GetScreenPosition(Fields[2]), eachStep: () =>
            wasHeard |= SoundEmitters.Runtime.Any(emitter => emitter.ClipGUID?.StartsWith("pageBack") == true));
        Assert.True(wasHeard);
        Assert.False(HasTooltipAtPointer);
        App.Release();
    }

    /// <summary>The player drags seeds over other fields, but not over the field for which the panel was opened.</summary>
    /// <param name="isOverField">Whether the drag ends over a field. Otherwise it ends beside the fields.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void SeedsForOtherFieldsAreSownOnlyIfDroppedOnAField(bool isOverField)
    {
        // The distance in pixels from the nearest field to a point on its right where there is no field.
        const float pastTheFields = 260;
        FarmEntityBehaviour[] fromNearToFar = [.. Fields.OrderBy(field => GetScreenPosition(field).Y)];
        var crossed = fromNearToFar[..2];
        ClickAndWait(fromNearToFar[^1]);
        List<Vector2> path = [App.Center(Corn.Rect), .. crossed.Select(GetScreenPosition)];
        if (!isOverField)
            path.Add(GetScreenPosition(crossed[0]) + new Vector2(pastTheFields, 0));
        App.Drag(steps: 8, [.. path]);
        App.Frames();
        Assert.Equal(isOverField ? crossed : [], fromNearToFar.Where(IsSown));
        // If no field was sown, the hint stays for two seconds after the release.
        App.Advance(1.5f);
        Assert.Equal(!isOverField, SaysBeginHere);
        App.Advance(1);
        Assert.False(SaysBeginHere);
    }

    /// <summary>A drag straight to the clicked field leaves the fields on the way empty. A drag with a detour sows all fields that it touches.</summary>
    /// <param name="how">A description of the drag, for the failure message.</param>
    /// <param name="clicked">The index of the field for which the panel is opened. The remarks about the class show where each index is.</param>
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
        // The pointer jumps from field to field, or moves in small steps.
        foreach (int steps in (int[])[1, 20])
        {
            ClickAndWait(Fields[clicked]);
            App.Drag(steps, [App.Center(Corn.Rect), .. path.Select(field => GetScreenPosition(Fields[field]))]);
            App.Advance(1);
            int[] actual = [.. Enumerable.Range(0, Fields.Length).Where(field => IsSown(Fields[field]))];
            Assert.True(sown.SequenceEqual(actual), $"{how}, {steps} steps: {string.Join(", ", actual)}");
            Harvest();
        }

        // Waits until the corn is ripe, and collects it, so that all fields are empty again.
        void Harvest()
        {
            Game.RestartLater(Duration.Minutes(10));
            new Recipes.CollectRecipes { list = [.. SownFields.Select(field => new Recipes.BuildingSlotInfo(field.SceneId, 0))] }.Run();
        }
    }

    /// <summary>On its way to the clicked field, the drag can pass over other fields, which must not be sown.</summary>
    /// <param name="x">The direction from the middle of the clicked field to the end of the drag on the x axis: -1 or 1.</param>
    /// <param name="y">The same direction on the y axis.</param>
    [Theory]
    [InlineData(-1, -1), InlineData(1, -1), InlineData(-1, 1), InlineData(1, 1)]
    public void SeedsDraggedStraightToTheClickedFieldAreSownOnlyThere(int x, int y)
    {
        var sown = new List<FarmEntityBehaviour>();
        foreach (var field in Fields.OrderByDescending(field => GetScreenPosition(field).Y))
        {
            ClickAndWait(field);
            var ground = field.RectInt.ToFloatRect();
            var end = ground.Center + new Vector2(x, y) * ground.Size / 4;
            App.Drag(steps: 20, App.Center(Wheat.Rect), GetScreenPosition(end));
            App.Advance(1);
            sown.Add(field);
            Assert.Equal(Fields.Where(sown.Contains), SownFields);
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
        App.Drag(steps: 20, App.Center(Wheat.Rect), GetScreenPosition(Fields[3]), GetScreenPosition(Fields[0]));
        App.Advance(1);
        Assert.Equal([Fields[0], Fields[3]], SownFields);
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
        Assert.Equal([Fields[0], Fields[1]], SownFields);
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
        // Drags the seeds over all fields, but doesn't release them yet.
        Vector2[] path = [App.Center(Wheat.Rect), .. Fields.Select(GetScreenPosition)];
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
        Assert.All(Fields, field => Assert.True(IsSown(field)));
        Assert.IsType<MainScreen>(Top);
    }

    static bool IsSown(FarmEntityBehaviour field) => !field.Recipes!.IsEmpty;

    /// <summary>Moves the pressed pointer from one screen position to another, in small steps.</summary>
    /// <param name="eachStep">Called after each step. Null for no callback.</param>
    void MoveSlowly(Vector2 from, Vector2 to, Action? eachStep = null)
    {
        const int steps = 8;
        for (int i = 1; i <= steps; i++)
        {
            App.MoveTo(Vector2.Lerp(from, to, i / (float)steps));
            App.Frames(2);
            eachStep?.Invoke();
        }
    }
}
