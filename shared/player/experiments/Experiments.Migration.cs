using MongoDB.Bson;

namespace Corvane.Modules;

// Converts the groups of players whose profile was saved in version 0 of this module.
public sealed partial class Experiments
{
    /// <summary>The only experiment whose groups are converted.</summary>
    const ItemId OldExperiment = (ItemId)681328987;

    /// <summary>The number of the experiment's control group in version 0. The test group has the next number.</summary>
    const int OldControlGroup = 0x30000;

    /// <param name="version">The version to which the module is converted. The stored version is <see cref="Module.v"/>.</param>
    /// <param name="source">The stored document. Version 0 has a list of groups, which are numbers, instead of <see cref="ids"/>.</param>
    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (v > 0 || !source.TryGetValue("groups", out var groups) || !groups.IsBsonArray)
            return;
        var old = groups.AsBsonArray.Select(group => group.ToInt32()).ToHashSet();
        for (int group = 0; group < 2; group++)
            if (old.Contains(OldControlGroup + group))
                ids = [.. ids ?? [], OldExperiment.ToExperimentId((uint)group)];
    }
}
