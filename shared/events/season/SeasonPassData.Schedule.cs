namespace Corvane;

// Decides when the season runs, which players can start it, and whether its assets are downloaded in advance.
public partial class SeasonPassData : IHasGlobalSchedule, IHasPrerequisites<ScheduleId>, IScheduleContext, IEventLoadingPack
{
    public ScheduleInfo NearestSchedule => itemId.GetNearestSchedule();

    /// <inheritdoc/>
    /// <remarks>A season runs only if it is scheduled.</remarks>
    public ScheduleInfo DefaultSchedule => ScheduleInfo.None;

    /// <summary>Whether the menu of the operators contains the season.</summary>
    public virtual bool ShowInAdminMenu => true;

    string[] ILoadingPack.Guids
    {
        get => guids;
        set => guids = value;
    }

    bool ILoadingPack.IncludeInBuild => false;
    FolderReference IFolderLoadingPack.Folder => folder;
    bool IEventLoadingPack.Enabled => enabled && !NearestSchedule.Passed;

    /// <summary>Returns the unmet requirements for starting the season in a certain run, or null if all are met.</summary>
    public Requirement? GetRequirement(ScheduleId id)
    {
        var run = id.ToSchedule();
        return Requirement.Level(level, CompareType.GreaterOrEqual)
            + Requirement.Date(run.startTime, inverse: false)
            + Requirement.Date(run.EndTime, inverse: true);
    }

    public IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end) => itemId.GetTLESchedules(from, end);

    /// <inheritdoc/>
    /// <remarks>Changes nothing, because a season can have any duration.</remarks>
    public void ValidateSchedule(ScheduleRecordData record)
    {
    }
}
