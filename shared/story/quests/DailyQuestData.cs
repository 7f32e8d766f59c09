using Corvane.Modules;

namespace Corvane;

/// <summary>A quest that players can complete once a day.</summary>
public class DailyQuestData : QuestBaseData, IStaticConfig
{
    static readonly SingletonSlot<DailyQuestData> Slot = new();

    public int minlevel;

    /// <summary>The offset of the quest's time zone from UTC. It determines when a new day begins.</summary>
    public Duration timezone;

    /// <summary>The experience that players receive in addition to the awards, by player level.</summary>
    public LevelDependency expAwards;

    public static DailyQuestData Instance => Slot.Item.ToVariant()!;

    public override Type ProfileQuestType => typeof(DailyQuestProgress);
    public override bool autoStart => true;
    public override bool persistent => true;

    /// <summary>The time from which the quest can start again, or null if the player has never completed it.</summary>
    public Timestamp NextStart => Quests.InstanceReadonly.completed[this] is { IsNull: false } last
        ? Timestamp.DayStart(GameTime.CorrectPastDay(last.Day(timezone)) + 1, timezone)
        : Timestamp.Null;

    public override void Init()
    {
        base.Init();
        Slot.Register(this);
    }

    public void ClearInstance() => Slot.Item = null;

    public override Requirement? GetRequirement() =>
        Requirement.Time(NextStart) + Requirement.Level(minlevel, CompareType.GreaterOrEqual);

    public override IEnumerable<ItemStack> GetAllAwards(QuestProgress? progress) => [ItemStack.Experience(expAwards), .. GetAwards(progress)];

    public override void Completed(QuestProgress progress)
    {
        var info = CreateTransactionInfo();
        Inventory.Instance.Award(GetAwards(progress), checkStorage: false, info);
        Inventory.Instance.Award(ItemStack.Experience(expAwards), info);
    }
}
