namespace Corvane;

/// <summary>The base class for the days of the town week. Each day rewards another kind of work.</summary>
public abstract class CoreEventDayData : GameItem
{
    /// <summary>The description that is shown before the day begins.</summary>
    public Lkey soonDescription = new();

    public AwardData awardData = new();
    public TaskDescription[] taskDescriptions = [];

    /// <summary>The character who presents the day's article.</summary>
    public CharacterData? character;

    public Icon backgroundIcon = new();

    public Lkey SoonDescription => soonDescription;
    public TaskDescription[] TaskDescriptions => taskDescriptions;
    public CharacterData? Character => character;
    public Icon BackgroundIcon => backgroundIcon;
    public CoreEventPromoData.CoreEventAwardsData[] Awards => awardData.awards;

    /// <summary>The rules that award points on this day. Each call creates new instances.</summary>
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

    /// <summary>The kind of work that a <see cref="TaskDescription"/> describes.</summary>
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
