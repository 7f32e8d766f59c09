namespace Corvane;

/// <summary>The town week: an event with one newspaper article per day. The player's actions earn points, and points earn awards.</summary>
public sealed class CoreEventPromoData : ScheduledEventData
{
    public GlobalAwardsData awards = new();

    /// <summary>The days of the event, in order. Each day is shown as a newspaper article.</summary>
    public CoreEventDayData[] dayData = [];

    /// <summary>The texts that say when an article appears: today, tomorrow, later or in the past.</summary>
    public Lkey todayArticleStatus = new();
    public Lkey soonArticleStatus = new();
    public Lkey afterArticleStatus = new();
    public Lkey pastArticleStatus = new();

    /// <summary>The text of each past article. It replaces the article's own description.</summary>
    public Lkey completedDescription = new();

    /// <summary>The item that represents points while they fly to the event's icon.</summary>
    public SpecialItemData? defaultAwardItem;

    /// <summary>The item that represents golden points, which count for the whole week.</summary>
    public SpecialItemData? goldAwardItem;

    /// <summary>The three sentences that explain the event to players.</summary>
    public Lkey[] taskKeys = [];

    public static Duration ArticleDuration => Duration.Days(1);

    public CoreEventAwardsData[] GlobalAwards => awards.globalAwards;

    public override Type ProgressType => typeof(CoreEventPromoProgress);
    public override MiniGameType MiniGameType => MiniGameType.Core;

    /// <summary>Returns how many golden points the player needs for all <see cref="GlobalAwards"/>.</summary>
    public int GlobalAwardsMaxPoints(CoreEventPromoProgress progress) =>
        GlobalAwards is [.., var last] ? last.NeedPointsAtLevel(progress.globalProgress.startLevel) : 0;

    /// <summary>Sets the duration of a scheduled town week to one day for each entry of <see cref="dayData"/>.</summary>
    public override void ValidateSchedule(ScheduleRecordData record) => record.duration = ArticleDuration * dayData.Length;

    public class GlobalAwardsData
    {
        /// <summary>The awards for golden points. The player gets one golden point for each step of an article.</summary>
        public CoreEventAwardsData[] globalAwards = [];
    }

    /// <summary>A step that the player reaches with a certain number of points, and the awards for it.</summary>
    public class CoreEventAwardsData
    {
        public Icon awardIcon = new();

        /// <summary>The points that the player needs for this step. In each pair, x is a player level and y the number of points from that level on.</summary>
        public Vector2Int[] needPoints = [];

        public ItemStack[] awards = [];

        /// <summary>Returns the points that a player needs for this step.</summary>
        /// <param name="level">The player's level, or 0 for the current player's level.</param>
        public int NeedPointsAtLevel(int level)
        {
            if (level < 1)
                level = Modules.Inventory.InstanceReadonly.level;
            var row = new Vector2Int(int.MinValue, 0);
            foreach (var candidate in needPoints)
                if (candidate.x <= level && candidate.x > row.x)
                    row = candidate;
            return row.y;
        }
    }
}
