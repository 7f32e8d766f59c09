namespace Corvane;

/// <summary>A day of the town week that rewards work with animals.</summary>
public class CoreEventAnimalsDayData : CoreEventDayData
{
    public DayData dayData = new();

    public AnimalResource[] AnimalResources => dayData.animalResources;
    public FeedResource[] FeedResources => dayData.feedResources;

    public override List<CoreEventBehaviour.Base> Behaviours =>
    [
        new CoreEventBehaviour.Simple<EventType>(dayData.grassPoints, EventType.Grass),
        new CoreEventBehaviour.BuyAnimal(dayData.buyAnimalPoints),
        new CoreEventBehaviour.FeedAnimals(),
        new CoreEventBehaviour.ReceiveAnimals(),
        new CoreEventBehaviour.MillCollect(),
    ];

    public class DayData
    {
        public AnimalResource[] animalResources = [];
        public FeedResource[] feedResources = [];
        public int grassPoints;
        public int buyAnimalPoints;

        public int GrassPoints => grassPoints;
        public int BuyAnimalsPoints => buyAnimalPoints;
    }

    /// <summary>An animal product, such as milk, and the points for collecting it.</summary>
    public class AnimalResource
    {
        public ItemId resourceId;
        public int points;

        public int Points => points;

        public bool Check(ItemId item) => item == resourceId;
    }

    /// <summary>A kind of animal feed, and the points for it.</summary>
    public class FeedResource
    {
        public ItemId feedId;

        /// <summary>The points for feeding animals with this feed.</summary>
        public int feedPoints;

        /// <summary>The points for collecting a portion of this feed from the feed mill.</summary>
        public int producePoints;

        public int FeedPoints => feedPoints;
        public int ProducePoints => producePoints;

        public bool Check(ItemId item) => item == feedId;
    }

    public enum EventType
    {
        Grass = 0,
        Slots = 1,
        Mills = 2,
    }
}
