namespace Corvane;

// The methods that create requirements. Except for Limit and Fixed, they return null if the player already meets the condition.
//
// "Compares" means that the player's number must be less than, equal to or at least the given one, as the CompareType says.
// A level, amount, count or district of 0 requires nothing, because 0 is the value of configuration fields that aren't set.
// Get needs a number for every type of requirement. It is 0 for types that have none.
public sealed partial class Requirement
{
    /// <summary>A requirement that always stays unmet: the object isn't for sale, or the player already owns as many as allowed.</summary>
    public static Requirement Limit => new(Type.Limit, 0);

    /// <summary>Creates a requirement that always stays unmet, with a text that explains it to the player.</summary>
    public static Requirement Fixed(LString text) => new(Type.Fixed, 0, text);

    // The player

    /// <summary>Compares the player's level.</summary>
    public static Requirement? Level(int level, CompareType compare) => Get(Type.Level, level, compare);

    /// <summary>Requires that the player has reached a level or finished a tutorial. Ignores the level if it is 0, and the tutorial if it is None.</summary>
    public static Requirement? LevelOrTutorial(int level, TutorialId tutorial)
    {
        if (tutorial == TutorialId.None)
            return Level(level, CompareType.GreaterOrEqual);
        return level == 0 ? Tutorial(tutorial) : Get(Type.LevelOrTutorial, level, tutorial);
    }

    /// <summary>Requires that the player has finished the tutorial.</summary>
    public static Requirement? Tutorial(TutorialId tutorial) => Get(Type.Tutorial, (int)tutorial);

    /// <summary>Requires that the quest is completed, or that all of its tasks are done.</summary>
    public static Requirement? QuestCanComplete(QuestBaseData? quest) => Of(Type.QuestCanComplete, quest);

    /// <summary>Requires that the player has completed the quest at least once.</summary>
    public static Requirement? QuestCompleted(QuestBaseData? quest) => Of(Type.QuestCompleted, quest);

    /// <summary>Requires that the player has completed the tale.</summary>
    public static Requirement? Tale(TaleData? tale) => Of(Type.Tale, tale);

    /// <summary>Compares the number of coins that the player has.</summary>
    public static Requirement? Money(int amount, CompareType compare) => Get(Type.Money, amount, compare);

    /// <summary>Compares the number of diamonds that the player has.</summary>
    public static Requirement? Cash(int amount, CompareType compare) => Get(Type.Cash, amount, compare);

    /// <summary>Requires that the player owns what the stack contains, in any amount, or doesn't own it if <paramref name="isHaving"/> is false.</summary>
    public static Requirement? HaveItem(ItemStack stack, bool isHaving) => Get(Type.HaveItem, isHaving ? 1 : 0, stack);

    // The town and the farm. The id of a building in the town is that of its lot.

    /// <summary>Requires that the town has at least this population.</summary>
    public static Requirement? Population(int count) => Get(Type.Population, count);

    /// <summary>Requires that the town has at least this prosperity.</summary>
    public static Requirement? Prosperity(int count) => Get(Type.Prosperity, count);

    /// <summary>Requires that the district of the town is unlocked.</summary>
    public static Requirement? District(int district) => Get(Type.District, district);

    /// <summary>Requires that the district of the building's slot is unlocked.</summary>
    public static Requirement? DistrictWithSlot(SceneId building) =>
        CityData.Instance.GetSlot(building) is { } slot ? District(slot.DistrictId) : null;

    /// <summary>Requires that the building has at least this level. A building that isn't built yet has level 0.</summary>
    public static Requirement? CityBuildingLevel(SceneId building, int requiredLevel) => requiredLevel == 0
        ? null
        : Get(Type.CityBuildingLevel, 0, new CityBuildingLevelSettings { building = building, requiredLevel = requiredLevel });

    /// <summary>Requires that the building is built, and everything that its construction requires, such as an unlocked district.</summary>
    public static Requirement? CityBuildingUnlockedAndBuilt(SceneId building)
    {
        var missing = CityBuildingLevel(building, 1);
        // The + operator creates a list of requirements. It leaves out null, which stands for a condition that is already met.
        if (CityData.Instance.GetSlot(building) is { } slot)
            missing += District(slot.DistrictId) + slot.GetRequirement(0);
        return missing;
    }

    /// <summary>Requires that the building is built. If the town has several lots for it, only the first one counts. Returns null if there is no lot.</summary>
    public static Requirement? CityBuildingUnlockedAndBuilt(CitySlotData slot)
    {
        var building = CityData.Instance.GetFirstSceneId(slot);
        return building == SceneId.None ? null : CityBuildingUnlockedAndBuilt(building);
    }

    /// <summary>Requires a barn level within the range, including both bounds. The lowest barn level is 1.</summary>
    public static Requirement? StorageLevel(RangeInt range) => Get(Type.StorageLevel, 0, range);

    /// <summary>Compares the number of buildings in the town that the player may build or upgrade now. Their cost doesn't matter.</summary>
    public static Requirement? UnbuildedCityBuilds(int amount, CompareType compare) => Get(Type.UnbuildedCityBuilds, amount, compare);

    /// <summary>Compares the number of different objects that the player may buy in the farm's shop now. Their price doesn't matter.</summary>
    public static Requirement? UnbuildedFarms(int amount, CompareType compare) => Get(Type.UnbuildedFarms, amount, compare);

    // Payments

    /// <summary>Requires that the player has never paid real money.</summary>
    public static Requirement? NotPaying() => Get(Type.NotPaying, 0);

    /// <summary>Requires that the player has paid real money at least once.</summary>
    public static Requirement? Paying() => Get(Type.Paying, 0);

    /// <summary>Requires that the player's last purchase in a bank, if any, was at least this long ago. Each bank sells either diamonds or coins.</summary>
    public static Requirement? TimeAfterBuy(BankType bank, Duration duration) => Get(Type.WaitAfterBuing, duration.value, bank);

    /// <summary>Requires that the player's last purchase that contained coins, if any, was at least this long ago.</summary>
    public static Requirement? TimeAfterMoneyBuy(Duration duration) => Get(Type.WaitAfterMoneyBuing, duration.value);

    // Times. A Timestamp consists of whole seconds, so it fits into the number of a requirement.

    /// <summary>Requires that the time has passed. Screens that describe the requirement show the remaining time, unlike for <see cref="Date"/>.</summary>
    public static Requirement? Time(Timestamp time) => Get(Type.Timestamp, (int)time);

    /// <summary>Requires that the time has passed or, if <paramref name="inverse"/> is true, that it hasn't passed yet.</summary>
    public static Requirement? Date(Timestamp time, bool inverse) => Get(Type.Date, (int)time, inverse);

    /// <summary>Requires that the time lies within the interval.</summary>
    public static Requirement? IntervalContainsTime(Timestamp checkTime, CurrencyOfferPromoData.DurationRequirements interval) =>
        Get(Type.IntervalContainsTime, (int)checkTime, interval);

    // Promotions and events

    /// <summary>Requires that other promotions are in a certain state, such as completed.</summary>
    public static Requirement? PromoState(PromoStateRequirement state) =>
        Get(Type.PromoState, 0, new PromoStateRequirementData(state));

    /// <summary>Requires that the promotion's last end, if any, was at least this long ago.</summary>
    public static Requirement? OfferTimeout(PromoData promo, Duration duration) => Get(Type.WaitAfterOfferTimeout, duration.value, promo);

    /// <summary>Requires that the promotion is running, and has been for a time between the two durations. Zero for the second one means no limit.</summary>
    public static Requirement? PromotionTimeFromStart(PromoData promo, Duration fromStart, Duration endDuration) =>
        Get(Type.PromotionTimeFromStart, 0, new PromoFromStartData
        {
            targetPromo = promo,
            durationFromTargetPromoStart = fromStart,
            untilDuration = endDuration
        });

    /// <summary>Requires that the season is running, and that the player joined it at least this long ago.</summary>
    public static Requirement? SeasonPassPlayerTimeFromStart(SeasonPassData season, Duration duration) =>
        Get(Type.SeasonPassPlayerTimeFromStart, duration.value, season);

    /// <summary>Requires that the player's <paramref name="stage"/> in the river race is none of those that <paramref name="info"/> describes.</summary>
    public static Requirement? MiniGameRunnerStage(int stage, StageRequirementInfo info) => Get(Type.MiniGameRunnerStage, stage, info);

    /// <summary>Requires that no offer for the event has started yet during the event's current run.</summary>
    public static Requirement? PromoSingleForEvent(EventData data) => Get(Type.PromoSingleForEvent, 0, data);

    /// <summary>Requires that the next run of <paramref name="targetEvent"/> doesn't overlap with a run of <paramref name="checkEvent"/>.</summary>
    public static Requirement? LockedOnEventSchedule(EventData checkEvent, EventData targetEvent) =>
        Get(Type.LockedOnEventSchedule, 0, new LockedOnEventScheduleData { checkEvent = checkEvent, targetEvent = targetEvent });

    /// <inheritdoc cref="EventSchedule.GetRequirement"/>
    public static Requirement? ScheduledEventDateRequirement(ScheduleId schedule, EventData data) => EventSchedule.GetRequirement(schedule, data);

    /// <summary>Creates a requirement for a record, or returns null if there is no record.</summary>
    static Requirement? Of(Type type, GameItem? item) => item is null ? null : Get(type, (int)item.itemId);
}
