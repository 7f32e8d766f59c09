namespace Corvane.Client.Tests;

/// <summary>Tests counters that are visible only while rewards fly to them. They appear on the main screen, or above the screen that covers it.</summary>
public sealed class TemporaryCounterTests : GameTests
{
    static ItemStack Rubies => ItemStack.SpecialItem(GlobalConfigs.Instance.items.ruby, 10);

    [Fact]
    public void RareItemsHaveACounterOnlyWhileTheyArrive()
    {
        DropSystem.Drop([Rubies, Rubies], default(Vector3), waitDelay: .1f);
        App.Frames(2);
        Assert.True(Assert.Single(GetTemporaryCounters()).IsTarget(Rubies));
        App.Await(DropSystem.WaitComplete());
        Assert.Single(GetTemporaryCounters());
        App.Until(() => GetTemporaryCounters().Length == 0);

        static TemporaryCount[] GetTemporaryCounters() => MainScreen.Instance!.Object.AllBelow<TemporaryCount>().ToArray();
    }

    /// <summary>A click on the counter must reach the button behind it.</summary>
    [Fact]
    public void TemporaryCounterIgnoresClicks()
    {
        var counter = (ResourceCount)ProgressWidgets.Instance!.PlaceCounter(ItemStack.Money(1))!;
        counter.StartFly(ItemStack.Money(1));
        App.Advance(.5f);
        Assert.True(counter.Object.IsLive);
        var found = new List<SceneObject>();
        Engine.App.Pointers.Find(App.Center(counter.Rect), found);
        Assert.DoesNotContain(found, part => part.IsBelow(counter.Object));
    }

    /// <summary>The counter has appeared above the open screen. It must not stay visible above the farm.</summary>
    [Fact]
    public void TemporaryCounterDisappearsIfItsScreenClosesEarly()
    {
        App.Await(ScreenController.Screen<ShopScreen>().Show());
        DropSystem.Drop([Rubies], default(Vector3), skipWaiting: true);
        App.Until(() => GetCounters(ProgressWidgets.Instance!).Length == 1);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => !DropSystem.Active);
        App.Advance(3);
        Assert.Empty(GetCounters(ProgressWidgets.Instance!));
    }

    /// <summary>The player closes William's desk while compasses fly to their counter.</summary>
    [Fact]
    public void InterruptedCounterIsHiddenWhenItsScreenOpensAgain()
    {
        App.Await(ScreenController.Screen<BureauOrderScreen>().Show());
        var desk = Top;
        var compasses = ItemStack.SpecialItem(ArchitectureBureauData.Instance.silverCompass, 5);
        DropSystem.Drop([compasses], desk.Rect.ScreenAt(.5f, .5f), desk, skipWaiting: true);
        App.Until(() => GetCounters(desk).Length == 1);
        App.Advance(.3f);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(3);
        App.Await(ScreenController.Screen<BureauOrderScreen>().Show());
        Assert.Empty(GetCounters(desk));
    }

    /// <summary>Returns the visible counters for single items or currencies in a part of the UI.</summary>
    static ResourceCount[] GetCounters(UIComponent container) => container.Object.AllBelow<ResourceCount>().ToArray();
}
