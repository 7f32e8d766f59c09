namespace Corvane;

/// <summary>A track.</summary>
public class RunnerLevelConfig : GameItem
{
    /// <summary>In the order in which they are flown. The same group may come again.</summary>
    public RunnerSegmentGroupConfig[] groups = [];
}

/// <summary>Pieces of track that can stand for each other.</summary>
public class RunnerSegmentGroupConfig : GameItemContainer<PlaneLevelSegmentConfig>
{
    /// <summary>1 is the speed of the race.</summary>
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

/// <summary>A piece of track.</summary>
public class PlaneLevelSegmentConfig : GameItemComponent
{
    /// <summary>One row of lanes after the other, from the top lane on. An entry may be empty.</summary>
    public RunnerCellConfig?[] Data = [];

    /// <summary>Lanes.</summary>
    public int LineCount;
}
