using MongoDB.Bson;

namespace Corvane.Modules;

// Updates the promotions after a break: when the profile is loaded, and when the player logs in.
public sealed partial class Promotions : IModuleValidate
{
    /// <summary>Whether a promotion is over, or its progress must be repaired. The client then asks the server to call <see cref="Validate"/>.</summary>
    public bool NeedValidate => HasDue() || progress.Values.Any(running => running.NeedValidate);

    /// <summary>Ends promotions that are over, and repairs the progress of the others. Called after a login if <see cref="NeedValidate"/> is true.</summary>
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
        AutoClearTutorial(data: null);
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
        int storedVersion = v; // The parameter is the version to which the profile is converted.
        foreach (var running in progress.Values)
        {
            if (storedVersion < 1)
                (running as TLEEventPromoProgress)?.MigrateGuid();
            if (storedVersion < 2)
                (running as IEventProgressWithSchedule)?.MigrateSchedule();
        }
    }
}
