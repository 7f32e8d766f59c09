namespace Corvane;

/// <summary>A day of the town week that rewards games in the sorting yard, and production in one kind of factory.</summary>
public class CoreEventRecycleDayData : CoreEventDayData
{
    public int startBlastPoints;
    public int winBlastPoints;

    /// <summary>The points for each minute that a recipe of the <see cref="targetRecipes"/> takes.</summary>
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
