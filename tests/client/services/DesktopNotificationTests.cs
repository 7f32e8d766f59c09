/*
 * Tests DesktopNotificationSender against a desktop that runs on its own bus and keeps the visible
 * reminders in Shown, one per line. The first test lets the game schedule them by minimising and
 * restoring the app, so it replaces the static sender, which Dispose restores. The second calls a
 * sender directly and moves only the clock.
 */
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how reminders reach the desktop, through a real D-Bus session.</summary>
public sealed class DesktopNotificationTests : GameTests
{
    readonly NotificationDesktop _desktop = new();
    readonly INotificationSender _usual = NotificationService.sender;

    public override void Dispose()
    {
        NotificationService.sender = _usual;
        // The app closes before the desktop does, so the bus still exists while the game shuts
        // down.
        base.Dispose();
        _desktop.Dispose();
    }

    [SessionBusFact]
    public void RemindersAppearOnTimeAndOnlyWhileTheGameIsMinimised()
    {
        var start = Timestamp.Now;
        NotificationService.sender = new DesktopNotificationSender(_desktop.Bus);
        Inventory.InstanceReadonly.level = 12;
        // The ampersand and the angle brackets must arrive escaped, as the expected text below
        // shows.
        FarmDog.InstanceReadonly.dogName = "Bell & <b>";
        (FarmDog.InstanceReadonly.state, FarmDog.InstanceReadonly.endTime) = (FarmDogState.DogUnlocked, start + Duration.Minutes(20));
        // The building is due after 5 minutes and the dog after 20. The first reminder meets no
        // desktop, the second is the one that must appear.
        PlayerCity.InstanceReadonly.slots.Values.OfType<PlayerCitySlotBuilding>().First().stepTime = start + Duration.Minutes(5);
        Game.GoTo(start);

        // At first, no program in the D-Bus session shows notifications, which must not cause an error.
        bool hasFailed = false;
        Log.Written += Watch;
        App.Minimise();
        Game.GoTo(start + Duration.Minutes(6));
        // The desktop opens only afterwards, because it would otherwise still show this reminder.
        App.Until(() => hasFailed);
        Log.Written -= Watch;
        App.Restore();

        App.Await(_desktop.Open());
        App.Minimise();
        // Minute 16 lies between the two reminders, so nothing may be visible yet.
        Game.GoTo(start + Duration.Minutes(16));
        App.Advance(1);
        Assert.Equal("", _desktop.Shown);
        Game.GoTo(start + Duration.Minutes(21));
        App.Until(() => _desktop.Shown != "");
        Assert.Equal("Corvane: The kennel is ready. | Bell &amp; &lt;b&gt; is asleep in it already.", _desktop.Shown);
        Assert.True(File.Exists(_desktop.Picture));

        App.Restore();
        App.Until(() => _desktop.Shown == "");
        Game.GoTo(start + Duration.Days(10));
        App.Advance(1);
        Assert.Equal("", _desktop.Shown);

        void Watch(LogEntry entry) => hasFailed |= entry.Message.StartsWith("Failed to show notification", StringComparison.Ordinal);
    }

    /// <summary>The computer sleeps through three reminders. Afterwards, only the last one that isn't urgent (marked with "!") is shown.</summary>
    [SessionBusFact]
    public void OnlyTheLastMissedReminderIsShown()
    {
        Game.GoTo(Timestamp.Now);
        App.Await(_desktop.Open());
        var sender = new DesktopNotificationSender(_desktop.Bus);
        // The exclamation mark is removed to read the number, sets ignoreMinimalPeriod, and stays
        // in the reminder's text.
        foreach (string minutes in (string[])["30", "60", "90!", "105", "140"])
            sender.Schedule(new(
                (LString)$"After {minutes}",
                Timestamp.Now + Duration.Minutes(int.Parse(minutes.TrimEnd('!'))),
                ignoreMinimalPeriod: minutes.EndsWith('!')));

        // The clock reaches minutes 100, 129, 131, 159 and 162. The reminder for 105 is still held
        // back at 129, 29 minutes after the last one appeared, but is there at 131. Likewise, the
        // one for 140 is missing at 159, 28 minutes after that, and visible at 162.
        foreach (var (sleep, seen) in ((int, string)[])[(100, "60"), (29, "60"), (2, "60 105"), (28, "60 105"), (3, "60 105 140")])
        {
            Game.GoTo(Timestamp.Now + Duration.Minutes(sleep));
            // Splitting an empty text also gives one piece, so without the first condition an
            // empty desktop would pass for one reminder. The extra second afterwards gives a
            // surplus reminder time to show up.
            App.Until(() => _desktop.Shown != "" && _desktop.Shown.Split('\n').Length == seen.Split(' ').Length);
            App.Advance(1);
            Assert.Equal(seen, string.Join(' ', _desktop.Shown.Split('\n').Select(line => line.Split(' ')[^1])));
        }
        sender.ClearAll();
    }

    sealed class SessionBusFactAttribute : FactAttribute
    {
        public SessionBusFactAttribute()
        {
            // A non-null Skip makes xUnit report the test as skipped instead of running it.
            if (!NotificationDesktop.IsPossible)
                Skip = "There is no dbus-daemon here.";
        }
    }
}
