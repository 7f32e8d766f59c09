using System.Collections;

namespace Corvane;

/// <summary>
/// What still stands between the player and something. The factories make a requirement only while it is unmet, so
/// no requirement at all means "allowed", and a chain of them says what is missing.
/// </summary>
/// <remarks>
/// A chain shows the moment when it was built; <see cref="Check"/> asks again. Joining links the given objects to each
/// other, so a chain must not be kept and joined a second time.
/// </remarks>
public sealed class Requirement : IEnumerable<Requirement>
{
    public enum Type
    {
        None = 0,
        Level = 1,
        Population = 2,
        Prosperity = 3,
        Limit = 4,
        Timestamp = 5,
        Fixed = 6,
        District = 7,
        Tutorial = 8,
        CityBuildingLevel = 9,
        QuestCanComplete = 10,
        Tale = 11,
        LevelOrTutorial = 12,
        NotPaying = 13,
        PromoState = 14,
        Paying = 15,
        StorageLevel = 16,
        Money = 17,
        UnbuildedCityBuilds = 18,
        UnbuildedFarms = 19,
        WaitAfterBuing = 20,
        WaitAfterMoneyBuing = 21,
        WaitAfterOfferTimeout = 22,
        QuestCompleted = 23,
        MiniGameRunnerStage = 24,
        Date = 25,
        SeasonPassPlayerTimeFromStart = 26,
        PromotionTimeFromStart = 27,
        Cash = 28,
        IntervalContainsTime = 29,
        HaveItem = 30,
        PromoSingleForEvent = 31,
        LockedOnEventSchedule = 32,
    }

    /// <summary>In a chain, the requirement that was added before this one.</summary>
    public Requirement? next;

    public readonly Type type;

    /// <summary>The kind's number: a level, a count, an item's id, seconds.</summary>
    public readonly int value;

    /// <summary>What the kind needs besides its number.</summary>
    public readonly object? target;

    public Requirement(Type type, int value, object? target = null)
    {
        this.type = type;
        this.value = value;
        this.target = target;
    }

    public static Requirement? None => null;

    /// <summary>The player has as many as there may be. Only for callers who know that already.</summary>
    public static Requirement Limit => new(Type.Limit, 0);

    /// <summary>Something that the text explains. Only for callers who know that it stands in the way.</summary>
    public static Requirement Fixed(LString text) => new(Type.Fixed, 0, text);

    /// <summary>A requirement if it is unmet now.</summary>
    public static Requirement? Get(Type type, int value, object? target = null) =>
        IsRequired(type, value, target) ? new(type, value, target) : null;

    /// <summary>The condition is unmet now.</summary>
    public static bool IsRequired(Type type, int value, object? target) => RequirementRules.IsRequired(type, value, target);

    /// <summary>Still unmet.</summary>
    public bool Check() => IsRequired(type, value, target);

    public static Requirement? Level(int level, CompareType compare) => Get(Type.Level, level, compare);

    public static Requirement? Population(int count) => Get(Type.Population, count);

    public static Requirement? Prosperity(int count) => Get(Type.Prosperity, count);

    public static Requirement? Time(Timestamp time) => Get(Type.Timestamp, (int)time);

    public static Requirement? District(int district) => Get(Type.District, district);

    /// <summary>The district in which that place lies is open.</summary>
    public static Requirement? DistrictWithSlot(SceneId building) =>
        CityData.Instance.GetSlot(building) is { } slot ? District(slot.DistrictId) : null;

    public static Requirement? Tutorial(TutorialId tutorial) => Get(Type.Tutorial, (int)tutorial);

    public static Requirement? CityBuildingLevel(SceneId building, int requiredLevel) => requiredLevel == 0
        ? null
        : Get(Type.CityBuildingLevel, 0, new CityBuildingLevelSettings { building = building, requiredLevel = requiredLevel });

    public static Requirement? QuestCanComplete(QuestBaseData? quest) => Of(Type.QuestCanComplete, quest);

    public static Requirement? QuestCompleted(QuestBaseData? quest) => Of(Type.QuestCompleted, quest);

    public static Requirement? Tale(TaleData? tale) => Of(Type.Tale, tale);

    /// <summary>Either will do. Without one of them, the other alone counts.</summary>
    public static Requirement? LevelOrTutorial(int level, TutorialId tutorial)
    {
        if (tutorial == TutorialId.None)
            return Level(level, CompareType.GreaterOrEqual);
        return level == 0 ? Tutorial(tutorial) : Get(Type.LevelOrTutorial, level, tutorial);
    }

    public static Requirement? NotPaying() => Get(Type.NotPaying, 0);

    public static Requirement? Paying() => Get(Type.Paying, 0);

    public static Requirement? PromoState(PromoStateRequirement state) =>
        Get(Type.PromoState, 0, new PromoStateRequirementData { data = state });

    /// <summary>Both ends count from 1.</summary>
    public static Requirement? StorageLevel(RangeInt range) => Get(Type.StorageLevel, 0, range);

    public static Requirement? Money(int amount, CompareType compare) => Get(Type.Money, amount, compare);

    public static Requirement? Cash(int amount, CompareType compare) => Get(Type.Cash, amount, compare);

    public static Requirement? UnbuildedCityBuilds(int amount, CompareType compare) => Get(Type.UnbuildedCityBuilds, amount, compare);

    public static Requirement? UnbuildedFarms(int amount, CompareType compare) => Get(Type.UnbuildedFarms, amount, compare);

    public static Requirement? TimeAfterBuy(BankType bank, Duration duration) => Get(Type.WaitAfterBuing, duration.value, bank);

    public static Requirement? TimeAfterMoneyBuy(Duration duration) => Get(Type.WaitAfterMoneyBuing, duration.value);

    public static Requirement? OfferTimeout(PromoData promo, Duration duration) => Get(Type.WaitAfterOfferTimeout, duration.value, promo);

    public static Requirement? MiniGameRunnerStage(int stage, StageRequirementInfo info) => Get(Type.MiniGameRunnerStage, stage, info);

    /// <summary>Not before that time, or with <paramref name="inverse"/> not after it.</summary>
    public static Requirement? Date(Timestamp time, bool inverse) => Get(Type.Date, (int)time, inverse);

    public static Requirement? SeasonPassPlayerTimeFromStart(SeasonPassData season, Duration duration) =>
        Get(Type.SeasonPassPlayerTimeFromStart, duration.value, season);

    public static Requirement? PromotionTimeFromStart(PromoData promo, Duration fromStart, Duration endDuration) =>
        Get(Type.PromotionTimeFromStart, 0, new PromoFromStartData { targetPromo = promo, durationFromTargetPromoStart = fromStart, untilDuration = endDuration });

    public static Requirement? IntervalContainsTime(Timestamp checkTime, CurrencyOfferPromoData.DurationRequirements interval) =>
        Get(Type.IntervalContainsTime, (int)checkTime, interval);

    public static Requirement? HaveItem(ItemStack stack, bool isHaving) => Get(Type.HaveItem, isHaving ? 1 : 0, stack);

    public static Requirement? PromoSingleForEvent(EventData data) => Get(Type.PromoSingleForEvent, 0, data);

    public static Requirement? LockedOnEventSchedule(EventData checkEvent, EventData targetEvent) =>
        Get(Type.LockedOnEventSchedule, 0, new LockedOnEventScheduleData { checkEvent = checkEvent, targetEvent = targetEvent });

    /// <summary>The building stands; until then also whatever keeps the player from building it.</summary>
    public static Requirement? CityBuildingUnlockedAndBuilt(SceneId building)
    {
        var level = CityBuildingLevel(building, 1);
        return CityData.Instance.GetSlot(building) is { } slot ? level + (District(slot.DistrictId) + slot.GetRequirement(0)) : level;
    }

    /// <summary>The same for the first place where that building may stand.</summary>
    public static Requirement? CityBuildingUnlockedAndBuilt(CitySlotData slot)
    {
        var building = CityData.Instance.GetFirstSceneId(slot);
        return building == SceneId.None ? null : CityBuildingUnlockedAndBuilt(building);
    }

    /// <inheritdoc cref="EventSchedule.GetRequirement"/>
    public static Requirement? ScheduledEventDateRequirement(ScheduleId schedule, EventData data) => EventSchedule.GetRequirement(schedule, data);

    /// <summary>Lists the requirements of <paramref name="a"/>, then those of <paramref name="b"/>.</summary>
    public static Requirement? operator +(Requirement? a, Requirement? b)
    {
        if (a is null)
            return b;
        if (b is null)
            return a;
        var last = b;
        while (last.next is not null)
            last = last.next;
        last.next = a;
        return b;
    }

    /// <summary>Something is missing.</summary>
    public static implicit operator bool(Requirement? requirement) => requirement is not null;

    /// <summary>The chain, in the order in which it was put together.</summary>
    public IEnumerator<Requirement> GetEnumerator()
    {
        var chain = new Stack<Requirement>();
        for (var requirement = this; requirement is not null; requirement = requirement.next)
            chain.Push(requirement);
        return chain.GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>The first requirement of a kind; the one added last is asked first.</summary>
    public Requirement? GetRequirementByType(Type wanted)
    {
        if (type == wanted)
            return this;
        Requirement? found = null;
        for (var requirement = next; requirement is not null; requirement = requirement.next)
            if (requirement.type == wanted)
                found = requirement;
        return found;
    }

    public override string ToString() => $"{type} {value}";

    static Requirement? Of(Type type, GameItem? item) => item is null ? null : Get(type, (int)item.itemId);
}
