namespace Corvane;

/// <summary>A track of the river race.</summary>
public class RunnerLevelConfig : GameItem
{
    /// <summary>The groups from which the track's segments are chosen, in order. The same group can appear several times.</summary>
    public RunnerSegmentGroupConfig[] groups = [];
}

/// <summary>A group of interchangeable segments. Where a track contains the group, one of them is chosen at random.</summary>
public class RunnerSegmentGroupConfig : GameItemContainer<PlaneLevelSegmentConfig>
{
    /// <summary>The range from which the speed for a segment is chosen at random. 1 is the normal speed of the race.</summary>
    public Range Speed;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (Speed.min >= Speed.max)
            result.LogError("Минимальная скорость должна быть строго меньше максимальной", Validation.Flags.Default);
        foreach (var segment in elements)
            if (segment.LineCount == 0 ? segment.Data.Length > 0 : segment.Data.Length % segment.LineCount != 0)
                result.LogError($"В {segment.displayName} количество клеток не соответствует количеству линий", Validation.Flags.Default);
    }
}

/// <summary>A segment from which tracks are built.</summary>
public class PlaneLevelSegmentConfig : GameItemComponent
{
    /// <summary>The objects on the segment, row by row. Each row begins with the top lane and contains null for an empty lane.</summary>
    public RunnerCellConfig?[] Data = [];

    /// <summary>The number of lanes.</summary>
    public int LineCount;
}
