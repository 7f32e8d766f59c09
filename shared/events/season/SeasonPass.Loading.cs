using MongoDB.Bson;

namespace Corvane.Modules;

// Repairs the stored season when a profile is loaded, and converts profiles of older versions.
public sealed partial class SeasonPass
{
    public override void Deserialize(SerializeMode mode)
    {
        closedRuns ??= [];
        closedRuns.RemoveAll(run => run is null);
        // The season's record no longer exists, so its stages and quests don't exist either.
        if (progress is { data: null })
            progress = null;
        progress?.Repair();
        // On the client, the update of this module can arrive before that of the Quests module. The season must keep the quests that are still missing there.
        if (mode != SerializeMode.ClientUpdate)
            progress?.DropLostQuests();
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (progress is not { } season)
            return;
        int storedVersion = v; // Module.v, which only changes after the migration. The parameter "version" is the new one.

        // Profiles didn't contain this number at first. Players who already had daily quests don't get the easier ones of the first days again.
        if (storedVersion < 1 && season.dailyQuests is { day: >= 1, generationsCount: 0 } quests)
            quests.generationsCount = season.data.dailyQuestsGeneratorData.initialQuests;

        // Up to version 1, profiles can contain a wrong entry for the normal award of the first stage.
        if (storedVersion < 2)
            season.compensatedAwards.RemoveAll(award => award == (0, false));

        // Up to version 2, profiles didn't contain the run to which the season belongs.
        season.SetSchedule();
    }
}
