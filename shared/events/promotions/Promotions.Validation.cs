using MongoDB.Bson;

namespace Corvane.Modules;

// Updates the promotions after a break, in which some of them may have ended:
// 1. When a server loads the profile, MigrateInternal converts data of older versions. Then Deserialize repairs the progress and ends what is over.
// 2. When the client has loaded the profile, Deserialize only repairs the progress.
// 3. The client then checks NeedValidate. If it is true, the server calls Validate.
public sealed partial class Promotions : IModuleValidate
{
    /// <summary>Whether a promotion is over, or its progress must be corrected, for example because a game was interrupted.</summary>
    public bool NeedValidate => HasDue() || progress.Values.Any(running => running.NeedValidate);

    /// <summary>Ends promotions that are over, and corrects the progress of the others. For example, an interrupted game can count as lost.</summary>
    /// <param name="reconnecting">Whether the player was already playing and had lost the connection. Some games then continue.</param>
    public void Validate(bool reconnecting)
    {
        GeneralValidate();
        foreach (var running in progress.Values.ToArray())
            if (running.NeedValidate)
                running.Validate(reconnecting);
    }

    /// <summary>Ends promotions that are over, and resets the tutorials of events that may have ended meanwhile, so that they run again next time.</summary>
    public void GeneralValidate()
    {
        AutoCompletePromo();
        AutoClearTutorial(data: null); // Null means all events that may have ended.
    }

    public override void Deserialize(SerializeMode mode)
    {
        completed ??= new();
        progress ??= new();
        foreach (var running in progress.Values)
            running.Repair();
        if (mode != SerializeMode.Server)
            return;
        // The stored end of an event is wrong if the clock was wrong or operators moved the event. So correct it before GeneralValidate ends events.
        foreach (var running in progress.Values.OfType<IEventProgressWithSchedule>())
            if (running.FollowSchedule())
                Profile.current!.MarkAsDirty(this);
        GeneralValidate();
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        int storedVersion = v; // Module.v, which only changes after the migration. The parameter "version" is the new one.
        foreach (var running in progress.Values)
        {
            // Version 0 didn't store the run's guid for events with leaderboards.
            if (storedVersion < 1)
                (running as TLEEventPromoProgress)?.MigrateGuid();
            // Up to version 1, events didn't store the run's id in the schedule.
            if (storedVersion < 2)
                (running as IEventProgressWithSchedule)?.MigrateSchedule();
        }
    }
}
