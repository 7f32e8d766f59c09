using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Reminders on their way through a real session bus.</summary>
public sealed class DesktopNotificationTests : GameTests
{
    readonly NotificationDesktop _desktop = new();
    readonly INotificationSender _usual = NotificationService.sender;

    public override void Dispose()
    {
        NotificationService.sender = _usual;
        base.Dispose();
        _desktop.Dispose();
    }

    [SessionBusFact]
    public void ThePlayerIsToldInTimeAndOnlyWhileTheyAreAway()
    {
        NotificationService.sender = new DesktopNotificationSender(_desktop.Bus);
        Inventory.InstanceReadonly.level = 12;
        FarmDog.InstanceReadonly.dogName = "Bell & <b>";
        (FarmDog.InstanceReadonly.state, FarmDog.InstanceReadonly.endTime) = (FarmDogState.DogUnlocked, Timestamp.Now + Duration.Minutes(20));
        PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotBuilding>().First().stepTime = Timestamp.Now + Duration.Minutes(5);
        Game.Pass(Duration.Zero);

        // At first nobody on the bus shows notifications. That is no trouble.
        App.Minimise();
        Game.Pass(Duration.Minutes(6));
        App.Advance(1);
        App.Restore();

        App.Await(_desktop.Open());
        App.Minimise();
        Game.Pass(Duration.Minutes(10));
        App.Advance(1);
        Assert.Equal("", _desktop.Shown);
        Game.Pass(Duration.Minutes(5));
        App.Until(() => _desktop.Shown != "");
        Assert.Equal("Corvane: The doghouse is ready. | Bell &amp; &lt;b&gt; is asleep in it already.", _desktop.Shown);

        App.Restore();
        App.Until(() => _desktop.Shown == "");
        Game.Pass(Duration.Days(10));
        App.Advance(1);
        Assert.Equal("", _desktop.Shown);
    }

    sealed class SessionBusFactAttribute : FactAttribute
    {
        public SessionBusFactAttribute()
        {
            if (!NotificationDesktop.IsPossible)
                Skip = "There is no dbus-daemon here.";
        }
    }
}
