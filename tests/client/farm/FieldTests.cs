/*
 * Plays the farm's fields through the client's own input: clicks, sweeps and drags go in, and the
 * checks read the recipe state, the screen on top, the view's bounds and the inventory. Most tests
 * first bring the fields to a known stage by sowing and letting three minutes pass, after which
 * wheat is ripe. A restart with zero duration then serves to compare the reloaded farm with the
 * one just played. The remaining tests cover soil, icons, slow frames and memory use.
 */
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how fields look and grow, and the way of wheat from the seeds to the barn.</summary>
public sealed class FieldTests : FarmGameTests
{
    /// <summary>
    /// Reads the inventory anew on each use, so a test has to keep the earlier count in a local
    /// variable to compare.
    /// </summary>
    static int Wheat => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.wheat);

    [Fact]
    public void WheatIsSownRipensAndFillsTheBarn()
    {
        // Taken before sowing, so the final sum also shows that sowing costs no wheat on balance.
        // Each field adds 2: three fields would add 6.
        int wheat = Wheat;
        ClickAndWait(Fields[0]);
        Assert.IsType<FarmScreen>(ScreenController.Instance.Peek());
        Sweep();
        Assert.All(Fields, field => Assert.False(field.Recipes!.IsEmpty));
        // All fields have been sown, so the panel closes.
        App.Advance(1);
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());

        Game.RestartLater(Duration.Minutes(3));
        Assert.All(Fields, field => Assert.True(field.Recipes!.Finished));
        ClickAndWait(Fields[0]);
        StartedGame.Exchange(Sweep, price: [], reward: Fields.SelectMany(GetHarvest));
        Assert.Contains(SoundEmitters.Runtime, emitter => emitter.ClipGUID == "harvest");
        Assert.Equal(wheat + 2 * Fields.Length, Wheat);
        App.Advance(3);
        Assert.Equal(Inventory.InstanceReadonly.storage, FakeInventory.Storage);

        // No time passes here, so the restart must bring back the same wheat count and empty
        // fields.
        Game.RestartLater(Duration.Zero);
        Assert.Equal(wheat + 2 * Fields.Length, Wheat);
        Assert.All(Fields, field => Assert.True(field.Recipes!.IsEmpty));
    }

    [Fact]
    public void FieldsBesideEachOtherHaveDifferentSoil()
    {
        var soils = Fields.ToDictionary(field => field.position, field => field.View!.Model.GetBelow<ModelParts>()!.Model!.Name);
        // Neighbours lie 2 apart. Looking only in the positive directions still covers each pair
        // once, and a position without a field yields null, which differs from any soil name.
        foreach (var (position, soil) in soils)
            Assert.All((Vector2[])[new(2, 0), new(0, 2)], step => Assert.NotEqual(soil, soils.GetValueOrDefault(position + step)));
    }

    [Fact]
    public void ClickableAreaOfAFieldGrowsWithItsCrop()
    {
        float soil = Fields[0].View!.Bounds.Max.Y;
        ClickAndWait(Fields[0]);
        Sweep();
        App.Advance(1);
        float seedlings = Fields[0].View!.Bounds.Max.Y;
        // The crop has to grow in the running view here. The restart below then checks that a
        // newly loaded ripe field has the same height, to three decimals.
        Game.Pass(Duration.Minutes(3));
        App.Advance(2);
        float ripe = Fields[0].View!.Bounds.Max.Y;
        Assert.True(ripe > 2 * seedlings);
        Game.RestartLater(Duration.Zero);
        Assert.Equal(Fields[0].View!.Bounds.Max.Y, ripe, 3);
        ClickAndWait(Fields[0]);
        Sweep();
        App.Advance(1);
        Assert.Equal(soil, Fields[0].View!.Bounds.Max.Y, 3);
    }

    /// <summary>The carrots behind the wheat are visible between its ears, but a click there still counts for the wheat.</summary>
    [Fact]
    public void RipeWheatAcceptsClicksUpToItsLastRow()
    {
        var near = Fields.MinBy(field => GetScreenPosition(field).Y)!;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        Sow([.. Fields.Where(field => field.SceneId == near.SceneId)], "wheat");
        Sow([.. Fields.Where(field => field.SceneId != near.SceneId)], "carrot");
        Game.RestartLater(Duration.Minutes(3));
        // Looked up again after the restarts. Single also requires that the carrots are still
        // unripe after three minutes.
        near = Fields.Single(field => field.Recipes!.Finished);
        var ground = near.RectInt.ToFloatRect().Grow(-.15f);
        // The two far edges of the field. They connect its left, its farthest and its right corner on the screen.
        Vector2[] edge = [new(ground.X, ground.Top), ground.Min, new(ground.Right, ground.Y)];
        for (int i = 0; i <= 20; i++)
        {
            // Steps 0 to 10 run along the first edge from 0 to 1. Step 11 starts the second edge
            // at 0, and step 20 is at 0.9 of it.
            var position = Vector2.Lerp(edge[i / 11], edge[i / 11 + 1], i % 11 / 10f);
            // Aims at three quarters of the view's height, above the ground point, where the ears
            // are.
            var ear = FieldSpace.ToWorld(position) + new Vector3(0, .75f * near.View!.Bounds.Max.Y, 0);
            Assert.Same(near, Scene.RaycastTap(WorldController.Instance!.WorldToScreenPos(ear)));
        }
    }

    [Fact]
    public void CropWithoutModelsIsShownAsAnIcon()
    {
        var field = Fields[0];
        var wheat = field.Recipes!.data.elements[0];
        // This state carries only rewards, so the icon must come from the first reward.
        field.SetRecipeState(new() { rewards = wheat.rewards }, slot: 0, force: true);
        Assert.Equal(wheat.rewards[0].GetIcon(), field.ui.GetEntityTooltip<Image>()!.Sprite!.Name);
        field.ResetRecipeState();
        Assert.Null(field.ui.GetEntityTooltip<Image>());
    }

    [Fact]
    public void OneFrameASecondIsEnoughToLookAroundAndToSow()
    {
        var (from, step) = (GetScreenPosition(Fields[0]), new Vector2(-60, 0));
        App.Stall(() =>
        {
            App.Press(from);
            App.Advance(.3f);
            App.MoveTo(from + step);
            App.Advance(1);
        });
        App.Frames();
        // The field must have followed the pointer by 60 to the left, within a distance of 1.
        Assert.Equal(0, Vector2.Distance(from + step, GetScreenPosition(Fields[0])), 1f);
        App.Release();
        // A drag that starts on a field must not open its panel on release.
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());

        App.Advance(1);
        App.Stall(() =>
        {
            App.Press(GetScreenPosition(Fields[0]));
            App.Advance(.3f);
            App.Release();
            App.Advance(1);
        });
        App.Advance(1.5f);
        App.Stall(Sweep);
        Assert.All(Fields, field => Assert.False(field.Recipes!.IsEmpty));
    }

    [Fact]
    public void AStillFarmAllocatesNothing()
    {
        // Starting the background sounds allocates memory, so this waits until all of them have started.
        App.Advance(5);
        Game.CheckStill("farm");
    }
}
