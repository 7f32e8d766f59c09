namespace Corvane;

/// <summary>The town week: each day another kind of everyday work fills an article, and articles earn awards.</summary>
public sealed class CoreEventPromoData : ScheduledEventData
{
    public GlobalAwardsData awards = new();

    /// <summary>One for each day.</summary>
    public CoreEventDayData[] dayData = [];

    public Lkey todayArticleStatus = new();
    public Lkey soonArticleStatus = new();
    public Lkey afterArticleStatus = new();
    public Lkey pastArticleStatus = new();
    public Lkey completedDescription = new();

    /// <summary>Stands for a point on the screen.</summary>
    public SpecialItemData? defaultAwardItem;

    /// <summary>Stands for a golden point.</summary>
    public SpecialItemData? goldAwardItem;

    public Lkey[] taskKeys = [];

    public static Duration ArticleDuration => Duration.Days(1);

    public CoreEventAwardsData[] GlobalAwards => awards.globalAwards;

    public override Type ProgressType => typeof(CoreEventPromoProgress);
    public override MiniGameType MiniGameType => MiniGameType.Core;

    public int GlobalAwardsMaxPoints(CoreEventPromoProgress progress) =>
        GlobalAwards is [.., var last] ? last.NeedPointsAtLevel(progress.globalProgress.startLevel) : 0;

    /// <summary>As long as there are articles.</summary>
    public override void ValidateSchedule(ScheduleRecordData record) => record.duration = ArticleDuration * dayData.Length;

    public class GlobalAwardsData
    {
        /// <summary>For golden points, of which each step of an article gives one.</summary>
        public CoreEventAwardsData[] globalAwards = [];
    }

    /// <summary>A step on the way.</summary>
    public class CoreEventAwardsData
    {
        public Icon awardIcon = new();

        /// <summary>Pairs of a player level and the points that are needed from there on.</summary>
        public Vector2Int[] needPoints = [];

        public ItemStack[] awards = [];

        /// <param name="level">0 for the player's own level.</param>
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
