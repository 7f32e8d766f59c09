using Corvane.Modules;

namespace Corvane;

/// <summary>Checks the conditions of all requirement types against the player's profile, without changing it.</summary>
/// <remarks>
/// <para>The factory methods of <see cref="Requirement"/> say what the value and the target mean for each type. If one of them passes another kind
/// of target, change the case here, too.</para>
/// <para>Each case is true if the condition is not met.</para>
/// </remarks>
static class RequirementRules
{
    /// <summary>Whether the condition is unmet. Unknown types count as unmet.</summary>
    public static bool IsRequired(Requirement.Type type, int value, object? target) => type switch
    {
        Requirement.Type.None => false,
        Requirement.Type.Level => IsComparisonUnmet(Inventory.InstanceReadonly.level, value, target),
        Requirement.Type.Population => value > 0 && PlayerCity.InstanceReadonly.population < value,
        Requirement.Type.Prosperity => value > 0 && PlayerCity.InstanceReadonly.prosperity < value,
        Requirement.Type.Timestamp => !new Timestamp(value).Passed,
        Requirement.Type.District => value > 0 && PlayerCity.InstanceReadonly.lastDistrict < value,
        Requirement.Type.Tutorial => !IsFinished((TutorialId)value),
        Requirement.Type.CityBuildingLevel => IsBelow((CityBuildingLevelSettings)target!),
        Requirement.Type.QuestCanComplete => Quest(value) is var quest && !Quests.InstanceReadonly.IsCompleted(quest) && !quest.CanComplete(),
        Requirement.Type.QuestCompleted => !Quests.InstanceReadonly.IsCompleted(Quest(value)),
        Requirement.Type.Tale => !Tales.InstanceReadonly.IsComplete(GameData.As<TaleData>((ItemId)value, throwOnNotFound: true)!),
        Requirement.Type.LevelOrTutorial => !IsFinished((TutorialId)target!) && value > 0 && Inventory.InstanceReadonly.level < value,
        Requirement.Type.NotPaying => Payments.InstanceReadonly.ltv > 0,
        Requirement.Type.Paying => Payments.InstanceReadonly.ltv == 0,
        // Players and data count the barn's levels from 1, the profile from 0.
        Requirement.Type.StorageLevel => IsOutside(Inventory.InstanceReadonly.storageLevel + 1, (RangeInt)target!),
        Requirement.Type.Money => IsComparisonUnmet(Inventory.InstanceReadonly.money, value, target),
        Requirement.Type.Cash => IsComparisonUnmet(Inventory.InstanceReadonly.cash, value, target),
        Requirement.Type.UnbuildedCityBuilds => IsComparisonUnmet(CountPossibleCityUpgrades(), value, target),
        Requirement.Type.UnbuildedFarms => IsComparisonUnmet(CountAvailableShopItems(), value, target),
        Requirement.Type.WaitAfterBuing => !(LastPurchase((BankType)target!) + new Duration(value)).Passed,
        Requirement.Type.WaitAfterMoneyBuing => !(Payments.InstanceReadonly.lastMoneyBuyTime + new Duration(value)).Passed,
        // The target describes the stages at which this requirement is unmet. IsMetBy only returns whether the current stage is one of them.
        Requirement.Type.MiniGameRunnerStage => ((StageRequirementInfo)target!).IsMetBy(value),
        // The target says whether the time must still be ahead.
        Requirement.Type.Date => new Timestamp(value).Passed == (bool)target!,
        // The value is 1 if the player must own the item, and 0 if the player must not.
        Requirement.Type.HaveItem => Has((ItemStack)target!) != (value == 1),
        Requirement.Type.PromoState
            or Requirement.Type.WaitAfterOfferTimeout
            or Requirement.Type.SeasonPassPlayerTimeFromStart
            or Requirement.Type.PromotionTimeFromStart
            or Requirement.Type.IntervalContainsTime
            or Requirement.Type.PromoSingleForEvent
            or Requirement.Type.LockedOnEventSchedule => PromoRequirementRules.IsRequired(type, value, target!),
        _ => true,
    };

    /// <summary>Whether a number violates the comparison that the target demands, a <see cref="CompareType"/>. Always false if 0 is wanted.</summary>
    /// <remarks>Despite its name, <see cref="Extensions.CompareResult"/> is true if the comparison fails.</remarks>
    static bool IsComparisonUnmet(int actual, int wanted, object? target) => Extensions.CompareResult((CompareType)target!, actual, wanted);

    static bool IsFinished(TutorialId tutorial) => tutorial == TutorialId.None || Tutorial.InstanceReadonly.IsFinished(tutorial);

    /// <summary>Whether the building's level is below the wanted one. False if the slot has no building or doesn't exist.</summary>
    static bool IsBelow(CityBuildingLevelSettings wanted) =>
        PlayerCity.InstanceReadonly.slots[wanted.building] is PlayerCitySlotBuilding slot && slot.level < wanted.requiredLevel;

    static QuestBaseData Quest(int id) => GameData.As<QuestBaseData>((ItemId)id, throwOnNotFound: true)!;

    static bool IsOutside(int value, RangeInt range) => value < range.min || value > range.max;

    /// <summary>Returns how many buildings in the town the player could build or upgrade now.</summary>
    static int CountPossibleCityUpgrades()
    {
        int count = 0;
        foreach (var slot in PlayerCity.InstanceReadonly.slots.Values)
            if (slot is PlayerCitySlotBuilding building && building.Unlocked && building.CanUpgrade && !building.BuildInProgress)
                count++;
        return count;
    }

    /// <summary>Returns how many items in the farm's shop the player could place now.</summary>
    static int CountAvailableShopItems() =>
        ShopData.Instance.pages.Sum(page => page.ToVariant().availableElements.Count(element => !element.GetRequirement()));

    static Timestamp LastPurchase(BankType bank)
    {
        var last = Timestamp.Null;
        foreach (var package in BankData.Instance.GetPackages(bank))
            last = Timestamp.Max(last, Payments.InstanceReadonly.lastBuyTimes[package.itemId]);
        return last;
    }

    /// <summary>Whether the player owns what the stack contains, in any amount. Also true for a building skin that is in use.</summary>
    static bool Has(ItemStack stack) => Inventory.InstanceReadonly.Count(stack) > 0
        || stack.stackType == StackType.CitySlotSkin && PlayerCity.InstanceReadonly.HasSkin(stack.citySlotSkin);
}
