namespace Corvane;

/// <summary>A day that rewards one workshop and the tile puzzle.</summary>
public class CoreEventRecycleDayData : CoreEventDayData
{
    public int startBlastPoints;
    public int winBlastPoints;

    /// <summary>Points for a minute of work.</summary>
    public float koef = 2;

    public BuildingRecipesData? targetRecipes;

    public float Koef => koef;
    public BuildingRecipesData? TargetRecipes => targetRecipes;

    public override List<CoreEventBehaviour.Base> Behaviours =>
    [
        new CoreEventBehaviour.Simple<EventType>(startBlastPoints, EventType.BlastStart),
        new CoreEventBehaviour.BlastReward(winBlastPoints),
        new CoreEventBehaviour.Recycle(),
    ];

    public enum EventType
    {
        BlastStart = 0,
        BlastReward = 1,
    }
}
