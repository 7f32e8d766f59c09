using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the reminders of the event with an expedition.</summary>
public sealed class ExpeditionReminderTests : ExpeditionEventGameTests
{
    /// <summary>The event sends reminders on its second, third and fifth day, and one day and three days after the player has left the game.</summary>
    [Fact]
    public void ReminderOfFullEnergyReplacesThoseAtAboutTheSameTime()
    {
        GoToEvent();
        App.Until(() => Expedition != null);
        var start = Running!.Progress!.StartTime;
        var now = start + Duration.Hours(2);
        Game.GoTo(now);
        var secondDay = start + Duration.Days(1);
        var dayAfterLeaving = now + Duration.Days(1);
        Timestamp[] later = [start + Duration.Days(2), now + Duration.Days(3), start + Duration.Days(4)];
        Assert.Equal([secondDay, dayAfterLeaving, .. later], PlanReminders());

        // Full energy comes an hour after the first of these reminders and an hour before the second one, so it replaces both.
        var full = now + Duration.Hours(23);
        App.Await(new UseEnergy { full = full }.WaitForServerApprove());
        Assert.Equal([full, .. later], PlanReminders());

        // Energy is useless after the end of the event.
        App.Await(new UseEnergy { full = Running.Progress.EndTime + Duration.Hours(2) }.WaitForServerApprove());
        Assert.Equal([secondDay, dayAfterLeaving, .. later], PlanReminders());
    }

    /// <summary>Returns when the event would send reminders if the player left the game now.</summary>
    static IEnumerable<Timestamp> PlanReminders() =>
        new ExpeditionNotificationProvider().Notifications().Select(reminder => reminder.time).OrderBy(time => time.value);

    /// <summary>Uses one unit of energy for expeditions, which is refilled at a given time.</summary>
    sealed class UseEnergy : Module<Inventory>.Request
    {
        public Timestamp full;

        protected override void Process(Inventory inventory)
        {
            var energy = inventory.currency[CurrencyType.ExpeditionEnergy];
            energy.count = energy.GetLimit() - 1;
            energy.updated = full - energy.GetAccumulationDuration();
        }
    }
}
