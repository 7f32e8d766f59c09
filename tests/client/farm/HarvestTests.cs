using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the harvest of fields with the sickle.</summary>
public sealed class HarvestTests : FarmGameTests
{
    [Fact]
    public void AFullBarnLeavesTheCropOnTheField()
    {
        ClickAndWait(Fields[0]);
        Sweep();
        // The barn has room for the crop of one field only.
        int limit = Inventory.InstanceReadonly.storageLimit;
        Game.RestartLater(Duration.Minutes(3), wallet =>
        {
            int more = limit - wallet.storage - 3;
            wallet.items[GlobalConfigs.Instance.items.milk!.itemId] = more;
            wallet.storage += more;
        });
        var session = Connection.Current;
        ClickAndWait(Fields[0]);
        Sweep();
        App.Advance(3);
        Assert.Equal(Fields.Length - 1, Fields.Count(field => field.Recipes!.Finished));
        Assert.Same(session, Connection.Current);
    }

    /// <summary>If the barn has room for the crop of only one field, the clicked field has priority, even if the sickle reaches it last.</summary>
    /// <param name="room">The free space in the barn. The crop of one field takes 2.</param>
    /// <param name="toClicked">Whether the drag ends on the clicked field. Otherwise, the sickle never reaches this field.</param>
    /// <param name="cut">The indices of the fields that are harvested.</param>
    [Theory]
    [InlineData(100, false, new[] { 1, 2 }), InlineData(2, false, new[] { 2 })]
    [InlineData(100, true, new[] { 0, 1, 2 }), InlineData(2, true, new[] { 0 })]
    public void SickleHarvestsAllRipeFieldsOnItsPath(int room, bool toClicked, int[] cut)
    {
        ClickAndWait(Fields[0]);
        Sweep();
        Game.RestartLater(Duration.Minutes(3), wallet =>
        {
            wallet.items.Clear();
            wallet.SetItems(100 - room, "milk");
        });
        ClickAndWait(Fields[0]);
        var sickle = ((FarmScreen)Top).Tools.First();
        var beside = GetScreenPosition(Fields[2]) + new Vector2(260, 0);
        var end = toClicked ? GetScreenPosition(Fields[0]) : GetScreenPosition(Fields[1]) + new Vector2(100, 150);
        App.Drag(8, App.Center(sickle.Rect), beside, GetScreenPosition(Fields[2]), GetScreenPosition(Fields[1]), end);
        App.Advance(1.5f);
        Assert.Equal(cut, Enumerable.Range(0, Fields.Length).Where(field => Fields[field].Recipes!.IsEmpty));
        if (room == 100)
            return;
        // The screen about the full barn opens once, not for each field.
        Assert.IsType<InventoryUpgradeScreen>(Top);
        Top.Close();
        App.Advance(1.5f);
        // The panel still offers the sickle, although the clicked field may be empty now.
        Assert.IsType<CollectItemProductionTool>(Assert.Single(Assert.IsType<FarmScreen>(Top).Tools).Tool);
        CheckPanelIsThere();
    }

    /// <summary>The sweep starts as soon as the panel is open, while the camera is still moving. The sweep must also work at a low frame rate.</summary>
    /// <param name="moves">The number of pointer events in each frame. The lower the frame rate, the more there are.</param>
    /// <param name="pause">The time from the click to the start of the sweep, in seconds.</param>
    /// <param name="isPressed">Whether the player sweeps with the already selected sickle. Otherwise the player drags the sickle out of the panel.</param>
    [Theory]
    [InlineData(1, .1f, false), InlineData(6, .2f, false), InlineData(12, .3f, false)]
    [InlineData(1, .1f, true), InlineData(6, .2f, true), InlineData(12, .3f, true)]
    public void SweepHarvestsFieldsWhileTheCameraMoves(int moves, float pause, bool isPressed)
    {
        Sow(Fields, "wheat");
        Game.RestartLater(Duration.Minutes(3));
        Show(Fields[0], new(300, 260));
        var clicked = GetScreenPosition(Fields[0]);
        Play([() => App.Press(clicked), () => App.Release(), .. Enumerable.Repeat(() => App.Frames(), (int)(pause * 60))]);
        var swept = Fields[1..3];
        Vector2[] path = [.. isPressed ? (Vector2[])[] : [App.Center(((FarmScreen)Top).Tools.First().Rect)], .. swept.Select(GetScreenPosition)];
        List<Action> hand = [() => App.Press(path[0])];
        for (int i = 1; i < path.Length; i++)
            for (int step = 1; step <= 10; step++)
            {
                var point = Vector2.Lerp(path[i - 1], path[i], step / 10f);
                hand.Add(() => App.MoveTo(point));
            }
        Play([.. hand, () => App.Release()]);
        Assert.All(swept, field => Assert.True(field.Recipes!.IsEmpty));

        void Play(IEnumerable<Action> inputs)
        {
            foreach (var together in inputs.Chunk(moves))
                App.Stall(() => Array.ForEach(together, input => input()));
        }
    }

    /// <summary>The panel disappears when the player drags the sickle out of it.</summary>
    [Fact]
    public void ThePanelDoesNotComeBackAfterTheHarvest()
    {
        ClickAndWait(Fields[0]);
        Sweep();
        Game.RestartLater(Duration.Minutes(3));
        ClickAndWait(Fields[0]);
        var panel = GetPanel();
        App.Drag(8, [App.Center(((FarmScreen)ScreenController.Instance.Peek()!).Tools.First().Rect), .. Fields.Select(GetScreenPosition)]);
        for (int i = 0; i < 30; i++)
        {
            Assert.Equal(0, panel.Alpha);
            App.Frames();
        }
        App.Advance(1);
        ClickAndWait(Fields[0]);
        CheckPanelIsThere();
    }

    [Fact]
    public void HarvestedFieldOffersSeedsWhileOthersAreRipe()
    {
        ClickAndWait(Fields[0]);
        Sweep();
        Game.RestartLater(Duration.Minutes(3));
        // The lowest field on the screen is in front of all others, so no crop covers it.
        var field = Fields.MinBy(field => GetScreenPosition(field).Y)!;
        for (int i = 0; i < 3; i++)
        {
            ClickAndWait(field);
        }
        Assert.Equal([field], Fields.Where(field => field.Recipes!.IsEmpty));
        Assert.NotNull(((FarmScreen)ScreenController.Instance.Peek()!).Tools.First().Tool!.Data);
    }

    [Fact]
    public void DoubleClickHarvestsARipeFieldWhileThePanelOffersSeeds()
    {
        Sow(Fields[..1], "wheat");
        Game.RestartLater(Duration.Minutes(3));
        ClickAndWait(Fields.First(field => field.Recipes!.IsEmpty));
        var ripe = Fields.Single(field => field.Recipes!.Finished);
        for (int i = 0; i < 2; i++)
        {
            Assert.False(ripe.Recipes!.IsEmpty);
            App.Click(GetScreenPosition(ripe));
            App.Advance(.1f);
        }
        Assert.True(ripe.Recipes!.IsEmpty);
    }
}
