using System.Collections;

namespace Corvane;

/// <summary>An unmet condition, such as a player level that isn't reached yet. Null means that all conditions are met.</summary>
/// <remarks>
/// Several unmet conditions form a linked list. The list isn't updated later; <see cref="Check"/> tests a single condition again.
/// The + operator doesn't copy the lists, but changes the right one. So never use a stored list as the right operand.
/// The factory methods return null if the condition is already met.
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

    /// <summary>The next element of the linked list: the requirement that was added before this one. Null if this is the first.</summary>
    public Requirement? next;

    public readonly Type type;

    /// <summary>A number whose meaning depends on the type: a level, an amount, a record's id, a time or a duration in seconds.</summary>
    public readonly int value;

    /// <summary>Further data that some types need, such as a <see cref="CompareType"/> or a record.</summary>
    public readonly object? target;

    public Requirement(Type type, int value, object? target = null)
    {
        this.type = type;
        this.value = value;
        this.target = target;
    }

    public static Requirement? None => null;

    /// <summary>A requirement that always stays unmet, for players who already own as many copies as allowed.</summary>
    public static Requirement Limit => new(Type.Limit, 0);

    /// <summary>Creates a requirement that always stays unmet, with a text that explains it to the player.</summary>
    public static Requirement Fixed(LString text) => new(Type.Fixed, 0, text);

    /// <summary>Returns a requirement, or null if its condition is already met.</summary>
    public static Requirement? Get(Type type, int value, object? target = null) =>
        IsRequired(type, value, target) ? new(type, value, target) : null;

    /// <summary>Whether the player doesn't meet the condition that the parameters describe.</summary>
    public static bool IsRequired(Type type, int value, object? target) => !RequirementRules.IsMet(type, value, target);

    /// <summary>Whether this requirement is still unmet.</summary>
    public bool Check() => IsRequired(type, value, target);

    public static Requirement? Level(int level, CompareType compare) => Get(Type.Level, level, compare);

    public static Requirement? Population(int count) => Get(Type.Population, count);

    public static Requirement? Prosperity(int count) => Get(Type.Prosperity, count);

    public static Requirement? Time(Timestamp time) => Get(Type.Timestamp, (int)time);

    public static Requirement? District(int district) => Get(Type.District, district);

    /// <summary>Requires that the district of the building's slot is unlocked.</summary>
    public static Requirement? DistrictWithSlot(SceneId building) =>
        CityData.Instance.GetSlot(building) is { } slot ? District(slot.DistrictId) : null;

    public static Requirement? Tutorial(TutorialId tutorial) => Get(Type.Tutorial, (int)tutorial);

    public static Requirement? CityBuildingLevel(SceneId building, int requiredLevel) => requiredLevel == 0
        ? null
        : Get(Type.CityBuildingLevel, 0, new CityBuildingLevelSettings { building = building, requiredLevel = requiredLevel });

    public static Requirement? QuestCanComplete(QuestBaseData? quest) => Of(Type.QuestCanComplete, quest);

    public static Requirement? QuestCompleted(QuestBaseData? quest) => Of(Type.QuestCompleted, quest);

    public static Requirement? Tale(TaleData? tale) => Of(Type.Tale, tale);

    /// <summary>Requires that the player has reached a level or finished a tutorial. Ignores the level if it is 0, and the tutorial if it is None.</summary>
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

    /// <summary>Requires a barn level within the range, including both bounds. The lowest barn level is 1.</summary>
    public static Requirement? StorageLevel(RangeInt range) => Get(Type.StorageLevel, 0, range);

    public static Requirement? Money(int amount, CompareType compare) => Get(Type.Money, amount, compare);

    public static Requirement? Cash(int amount, CompareType compare) => Get(Type.Cash, amount, compare);

    public static Requirement? UnbuildedCityBuilds(int amount, CompareType compare) => Get(Type.UnbuildedCityBuilds, amount, compare);

    public static Requirement? UnbuildedFarms(int amount, CompareType compare) => Get(Type.UnbuildedFarms, amount, compare);

    public static Requirement? TimeAfterBuy(BankType bank, Duration duration) => Get(Type.WaitAfterBuing, duration.value, bank);

    public static Requirement? TimeAfterMoneyBuy(Duration duration) => Get(Type.WaitAfterMoneyBuing, duration.value);

    public static Requirement? OfferTimeout(PromoData promo, Duration duration) => Get(Type.WaitAfterOfferTimeout, duration.value, promo);

    public static Requirement? MiniGameRunnerStage(int stage, StageRequirementInfo info) => Get(Type.MiniGameRunnerStage, stage, info);

    /// <summary>Requires that the time has passed or, if <paramref name="inverse"/> is true, that it hasn't passed yet.</summary>
    public static Requirement? Date(Timestamp time, bool inverse) => Get(Type.Date, (int)time, inverse);

    public static Requirement? SeasonPassPlayerTimeFromStart(SeasonPassData season, Duration duration) =>
        Get(Type.SeasonPassPlayerTimeFromStart, duration.value, season);

    public static Requirement? PromotionTimeFromStart(PromoData promo, Duration fromStart, Duration endDuration) =>
        Get(Type.PromotionTimeFromStart, 0, new PromoFromStartData
        {
            targetPromo = promo,
            durationFromTargetPromoStart = fromStart,
            untilDuration = endDuration
        });

    public static Requirement? IntervalContainsTime(Timestamp checkTime, CurrencyOfferPromoData.DurationRequirements interval) =>
        Get(Type.IntervalContainsTime, (int)checkTime, interval);

    public static Requirement? HaveItem(ItemStack stack, bool isHaving) => Get(Type.HaveItem, isHaving ? 1 : 0, stack);

    public static Requirement? PromoSingleForEvent(EventData data) => Get(Type.PromoSingleForEvent, 0, data);

    public static Requirement? LockedOnEventSchedule(EventData checkEvent, EventData targetEvent) =>
        Get(Type.LockedOnEventSchedule, 0, new LockedOnEventScheduleData { checkEvent = checkEvent, targetEvent = targetEvent });

    /// <summary>Requires that the building is built. If it isn't, the result also contains the requirements that prevent the player from building it.</summary>
    public static Requirement? CityBuildingUnlockedAndBuilt(SceneId building)
    {
        var level = CityBuildingLevel(building, 1);
        return CityData.Instance.GetSlot(building) is { } slot ? level + (District(slot.DistrictId) + slot.GetRequirement(0)) : level;
    }

    /// <summary>Requires that the building is built. If the town has several lots for it, only the first one counts. Returns null if there is no lot.</summary>
    public static Requirement? CityBuildingUnlockedAndBuilt(CitySlotData slot)
    {
        var building = CityData.Instance.GetFirstSceneId(slot);
        return building == SceneId.None ? null : CityBuildingUnlockedAndBuilt(building);
    }

    /// <inheritdoc cref="EventSchedule.GetRequirement"/>
    public static Requirement? ScheduledEventDateRequirement(ScheduleId schedule, EventData data) => EventSchedule.GetRequirement(schedule, data);

    /// <summary>Links two lists of requirements. When enumerated, <paramref name="a"/> comes before <paramref name="b"/>.</summary>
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

    /// <summary>Whether there is an unmet requirement.</summary>
    public static implicit operator bool(Requirement? requirement) => requirement is not null;

    /// <summary>Returns this requirement and those that are linked to it, in the order in which they were added.</summary>
    public IEnumerator<Requirement> GetEnumerator()
    {
        var chain = new Stack<Requirement>();
        for (var requirement = this; requirement is not null; requirement = requirement.next)
            chain.Push(requirement);
        return chain.GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Returns a requirement of the wanted type: this one, or one that is linked to it. Null if there is none.</summary>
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
