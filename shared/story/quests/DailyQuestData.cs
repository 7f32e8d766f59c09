using Corvane.Modules;

namespace Corvane;

/// <summary>The quest that comes back every day.</summary>
public class DailyQuestData : QuestBaseData, IStaticConfig
{
    static readonly SingletonSlot<DailyQuestData> Slot = new();

    public int minlevel;

    /// <summary>Added to the time before it is cut into days.</summary>
    public Duration timezone;

    /// <summary>Experience on top of the awards.</summary>
    public LevelDependency expAwards;

    public static DailyQuestData Instance => Slot.Item.ToVariant()!;

    public override Type ProfileQuestType => typeof(DailyQuestProgress);
    public override bool autoStart => true;
    public override bool persistent => true;

    /// <summary>When it may be done again.</summary>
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
