namespace Corvane;

/// <summary>A day of the town week: what earns points, and what they are good for.</summary>
public abstract class CoreEventDayData : GameItem
{
    /// <summary>Shown the day before.</summary>
    public Lkey soonDescription = new();

    public AwardData awardData = new();
    public TaskDescription[] taskDescriptions = [];

    /// <summary>Who writes the article.</summary>
    public CharacterData? character;

    public Icon backgroundIcon = new();

    public Lkey SoonDescription => soonDescription;
    public TaskDescription[] TaskDescriptions => taskDescriptions;
    public CharacterData? Character => character;
    public Icon BackgroundIcon => backgroundIcon;
    public CoreEventPromoData.CoreEventAwardsData[] Awards => awardData.awards;

    /// <summary>What earns points, made anew at each call.</summary>
    public abstract List<CoreEventBehaviour.Base> Behaviours { get; }

    public int AwardsMaxPoints(ArticleProgress article) => Awards is [.., var last] ? last.NeedPointsAtLevel(article.startLevel) : 0;

    public class AwardData
    {
        public CoreEventPromoData.CoreEventAwardsData[] awards = [];
    }

    public class TaskDescription
    {
        public Lkey description = new();
        public DayType dayType;
        public Icon dayIcon = new();
    }

    /// <summary>Where a task is done.</summary>
    public enum DayType
    {
        None = 0,
        CropField = 100,
        HarvestField = 101,
        FactoryDone = 200,
        FactoryStart = 201,
        Recycle = 202,
        AnimalFeed = 300,
        AnimalHarvest = 301,
        BuyAnimals = 302,
        Ship = 400,
        Blast = 401,
        OrderBoard = 402,
        Storage = 403,
        District = 404,
        StartBuilding = 405,
        EndBuilding = 406,
        Grass = 500,
        Mill = 501,
        FarmExpansion = 502,
    }
}
