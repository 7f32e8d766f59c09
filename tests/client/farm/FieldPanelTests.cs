using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how the panel of a field opens, what it offers, and what it covers.</summary>
public sealed class FieldPanelTests : FarmGameTests
{
    /// <summary>The camera may move between the two clicks, so that the second one hits something else.</summary>
    [Fact]
    public void ADoubleClickOnAnEmptyFieldOnlyOpensItsPanel()
    {
        var camera = WorldController.Instance!.CameraController;
        var start = camera.WorldFocus;
        foreach (var field in Fields)
            foreach (float pause in (float[])[.05f, .15f, .25f, .35f])
            {
                camera.SetCameraPosition(start);
                App.Frames();
                var position = GetScreenPosition(field);
                App.Click(position);
                App.Advance(pause);
                App.Click(position);
                App.Advance(1);
                Assert.Same(field, Assert.IsType<FarmScreen>(Top).Entity);
                Assert.All(Fields, field => Assert.True(field.Recipes!.IsEmpty));
                App.Await(ScreenController.Instance.CloseAllScreens());
                App.Advance(.6f);
            }
    }

    [Fact]
    public void ARowOfQuickClicksOnAnEmptyFieldOnlyOpensItsPanel()
    {
        var position = GetScreenPosition(Fields[0]);
        for (int i = 0; i < 5; i++)
        {
            App.Click(position);
            App.Advance(.12f);
        }
        Assert.Same(Fields[0], Assert.IsType<FarmScreen>(Top).Entity);
        Assert.True(Fields[0].Recipes!.IsEmpty);
    }

    /// <summary>The sickle is selected. A click or double click on an empty field only changes the tool to seeds; the next clicks and sweeps sow.</summary>
    /// <param name="pause">The time between the clicks, in seconds.</param>
    /// <param name="sweeps">Whether the player then drags the pointer over two empty fields, instead of clicking them.</param>
    [Theory]
    [InlineData(.1f, false), InlineData(.35f, false), InlineData(.1f, true), InlineData(.35f, true)]
    public void DoubleClickOnAnEmptyFieldOnlySelectsItWhileAnotherIsRipe(float pause, bool sweeps)
    {
        // Uses the farthest field, so that its ripe crop doesn't cover the others.
        Sow([Fields.MaxBy(field => GetScreenPosition(field).Y)!], "wheat");
        Game.RestartLater(Duration.Minutes(3));
        ClickAndWait(Fields.Single(field => field.Recipes!.Finished));
        FarmEntityBehaviour[] empty = [.. Fields.Where(field => field.Recipes!.IsEmpty)];
        App.Click(GetScreenPosition(empty[0]));
        App.Advance(pause);
        if (sweeps)
            App.Drag(5, GetScreenPosition(empty[0]), GetScreenPosition(empty[1]));
        else
        {
            App.Click(GetScreenPosition(empty[0]));
            App.Advance(pause);
            Assert.Same(empty[0], Assert.IsType<FarmScreen>(Top).Entity);
            Assert.All(empty, field => Assert.True(field.Recipes!.IsEmpty));
            // After two quick clicks, a third one on the same field would be ignored, so the test clicks the other field first.
            foreach (int next in pause > .25f ? [0, 1] : (int[])[1, 0])
                App.Click(GetScreenPosition(empty[next]));
        }
        Assert.Equal(empty[2..], Fields.Where(field => field.Recipes!.IsEmpty));
    }

    /// <summary>The player has more crops than the panel can show at once.</summary>
    [Fact]
    public void PanelScrollsToTheSelectedCrop()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 30);
        var last = Fields[0].Recipes!.data.elements.Where(recipe => recipe.CanUse).MaxBy(recipe => recipe.level)!;
        Scene.PlayerMap.LastSown = last.fileId;
        for (int i = 0; i < 2; i++)
        {
            ClickAndWait(Fields[i]);
            var chosen = ((FarmScreen)Top).Tools.Single(tool => tool.IsChosen);
            Assert.Same(last, chosen.Tool!.Data);
            App.Click(chosen.Rect);
            Assert.False(Fields[i].Recipes!.IsEmpty);
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Advance(1);
        }
    }

    /// <summary>The player lacks coins for seeds, or compost for a withered tree, and doesn't buy them. The panel must then be open again.</summary>
    /// <param name="isTree">Whether the panel belongs to the withered tree. Otherwise it belongs to a field.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void PanelReturnsAfterThePlayerDeclinesAPurchase(bool isTree)
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 20;
            wallet.items.Clear();
            wallet.currency[CurrencyType.Money].count = 0;
            wallet.currency[CurrencyType.Cash].count = 20;
        });
        var tree = Scene.PlayerMap.PlayerEntities.OfType<TreeEntityBehaviour>().Single();
        for (int harvest = 0; isTree && harvest < tree.Recipes!.data.totalHarvestingBeforeDecay; harvest++)
        {
            Game.GoTo(tree.Recipes.FinishTime);
            new Recipes.CollectRecipe { building = tree.SceneId }.Run();
        }
        ProductionEntityBehaviour entity = isTree ? tree : Fields[0];
        ClickAndWait(entity);
        for (int i = 0; i < 3; i++)
        {
            var panel = Top;
            var costly = panel.Object.AllBelow<ProductionItemView>().ToArray().First(view => view.Tool is RestoreTreeTool or { Data.cost.Length: > 0 });
            App.Drag(6, App.Center(costly.Rect), GetScreenPosition(entity));
            App.Until(() => Top is NotEnoughResourcesPopup { Locked: false });
            App.Advance(1);
            if (isTree && i == 2)
            {
                App.Click(((NotEnoughResourcesPopup)Top).BuyButton.Rect);
                App.Advance(2);
                Assert.False(tree.Recipes!.IsDecayed);
                Assert.IsType<MainScreen>(Top);
                return;
            }
            App.Press(Key.Escape);
            App.Until(() => Top == panel);
            App.Advance(1);
            CheckPanelIsThere();
        }
    }

    /// <summary>The season's popup can open while the panel of a field is open. The player must still be able to use the panel's tools.</summary>
    [Fact]
    public void SeasonPopupDoesntCoverTheTools()
    {
        ClickAndWait(Fields[0]);
        SeasonPassRewardPopup.Instance.Show();
        App.Advance(.5f);
        App.Drag(6, App.Center(((FarmScreen)Top).Tools.First().Rect), GetScreenPosition(Fields[0]));
        App.Frames();
        Assert.False(Fields[0].Recipes!.IsEmpty);
    }

    [Fact]
    public void CameraMovesUntilThePanelCoversNoField()
    {
        // Moves the camera until the farthest field is so low on the screen that the panel would cover the fields in front of it.
        var farthest = Fields.MaxBy(field => GetScreenPosition(field).Y)!;
        var world = WorldController.Instance!;
        var low = world.ScreenToFieldPos(GetScreenPosition(farthest) with { Y = Engine.App.Window.Size.Y * .4f });
        world.CameraController.MoveCameraTo(world.CameraController.WorldFocus + farthest.Object.Position - FieldSpace.ToWorld(low));
        App.Advance(2);
        var before = world.CameraController.Focus;
        ClickAndWait(farthest);
        Assert.NotEqual(before, world.CameraController.Focus);
        foreach (var field in Fields)
            App.Click(Front(field));
        Assert.All(Fields, field => Assert.False(field.Recipes!.IsEmpty));
    }

    [Fact]
    public void PanelMayCoverFieldsThatCantBeHarvested()
    {
        Sow(Fields[..3], "wheat");
        Sow(Fields[3..], "corn");
        Game.RestartLater(Duration.Minutes(3));
        Show(Fields[2], new(640, 375));
        var seen = WorldController.Instance!.CameraController.Focus;
        ClickAndWait(Fields[0]);
        Assert.IsType<FarmScreen>(Top);
        Assert.Equal(seen, WorldController.Instance.CameraController.Focus);
    }

    [Fact]
    public void CameraStaysWhereAPanelHasMovedIt()
    {
        var camera = WorldController.Instance!.CameraController;
        var before = camera.WorldFocus;
        ClickAndWait(Fields.MinBy(field => GetScreenPosition(field).Y)!);
        var seen = camera.WorldFocus;
        Assert.NotEqual(before, seen);
        ScreenController.Instance.Peek()!.Close();
        App.Advance(1.5f);
        Assert.Equal(seen, camera.WorldFocus);
    }

    [Theory]
    [InlineData(.97f, .6f), InlineData(.03f, .6f), InlineData(.5f, .97f)]
    public void NeighboursOfAFieldAtTheEdgeOfTheWindowComeIntoView(float x, float y)
    {
        var (camera, window) = (WorldController.Instance!.CameraController, Engine.App.Window.Size);
        var field = Fields.MinBy(field => Vector2.Distance(GetScreenPosition(field), new Vector2(1 - x, 1 - y) * window))!;
        camera.SetCameraPosition(camera.WorldFocus + field.Object.WorldPosition - WorldController.Instance.ScreenToWorldPos(new Vector2(x, y) * window));
        App.Advance(.2f);
        ClickAndWait(field);
        Assert.IsType<FarmScreen>(ScreenController.Instance.Peek());
        Assert.All(Fields, field => Assert.True(new RectF(0, 0, window.X, window.Y).Contains(GetScreenPosition(field)), $"{GetScreenPosition(field)}"));
    }

    /// <summary>Returns a screen position on the entity's ground, near the corner that is lowest on the screen.</summary>
    static Vector2 Front(PlayerEntityBehaviour entity)
    {
        var ground = entity.RectInt.ToFloatRect().Grow(-.3f);
        return new[] { ground.Min, ground.Max, new(ground.Min.X, ground.Max.Y), new(ground.Max.X, ground.Min.Y) }
            .Select(corner => WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(corner))).MinBy(point => point.Y);
    }
}
