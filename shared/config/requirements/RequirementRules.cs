using Corvane.Modules;

namespace Corvane;

/// <summary>Checks the conditions of all requirement types against the player's profile, without changing it.</summary>
static class RequirementRules
{
    static Inventory Wallet => Inventory.InstanceReadonly;
    static PlayerCity Town => PlayerCity.InstanceReadonly;

    /// <summary>Whether the player has ever paid real money.</summary>
    static bool HasPaid => Payments.InstanceReadonly.ltv > 0;

    /// <summary>Whether the player meets a condition. Unknown types count as not met.</summary>
    /// <param name="type">The kind of condition.</param>
    /// <param name="value">A number: a level, an amount, a record's id or a time. See the type's factory method in <see cref="Requirement"/>.</param>
    /// <param name="target">Further data, of the class that the type's factory method passes.</param>
    public static bool IsMet(Requirement.Type type, int value, object? target) => type switch
    {
        Requirement.Type.None => true,
        // These have no condition: they are created only when something isn't possible.
        Requirement.Type.Limit or Requirement.Type.Fixed => false,

        Requirement.Type.Level => Satisfies(Wallet.level, (CompareType)target!, value),
        Requirement.Type.Money => Satisfies(Wallet.money, (CompareType)target!, value),
        Requirement.Type.Cash => Satisfies(Wallet.cash, (CompareType)target!, value),
        // Players and records count the barn's levels from 1, the profile from 0.
        Requirement.Type.StorageLevel => IsInside((RangeInt)target!, Wallet.storageLevel + 1),
        Requirement.Type.HaveItem => Has((ItemStack)target!) == (value == 1), // 0 means that the player must not have the item.

        Requirement.Type.Population => Reaches(Town.population, value),
        Requirement.Type.Prosperity => Reaches(Town.prosperity, value),
        Requirement.Type.District => Reaches(Town.lastDistrict, value),
        Requirement.Type.CityBuildingLevel => HasLevel((CityBuildingLevelSettings)target!),
        Requirement.Type.UnbuildedCityBuilds => Satisfies(CountPossibleCityUpgrades(), (CompareType)target!, value),
        Requirement.Type.UnbuildedFarms => Satisfies(CountAvailableShopItems(), (CompareType)target!, value),

        Requirement.Type.Tutorial => IsFinished((TutorialId)value),
        Requirement.Type.LevelOrTutorial => IsFinished((TutorialId)target!) || Reaches(Wallet.level, value),
        Requirement.Type.QuestCompleted => Quests.InstanceReadonly.IsCompleted(Find<QuestBaseData>(value)),
        Requirement.Type.QuestCanComplete => IsDone(Find<QuestBaseData>(value)),
        Requirement.Type.Tale => Tales.InstanceReadonly.IsComplete(Find<TaleData>(value)),

        Requirement.Type.Paying => HasPaid,
        Requirement.Type.NotPaying => !HasPaid,
        Requirement.Type.WaitAfterBuing => (LastPurchase((BankType)target!) + new Duration(value)).Passed,
        Requirement.Type.WaitAfterMoneyBuing => (Payments.InstanceReadonly.lastMoneyBuyTime + new Duration(value)).Passed,

        Requirement.Type.Timestamp => new Timestamp(value).Passed,
        Requirement.Type.Date => new Timestamp(value).Passed != (bool)target!, // If the target is true, the time must still be ahead.

        // Here, the value is the player's stage, and the target describes the stages at which the condition is not met.
        Requirement.Type.MiniGameRunnerStage => !((StageRequirementInfo)target!).IsMetBy(value),

        // All other types are about promotions and seasons.
        _ => PromoRequirementRules.IsMet(type, value, target!),
    };

    /// <summary>Returns whether the player's number is less than, equal to or at least the wanted one. Always true if 0 is wanted.</summary>
    static bool Satisfies(int actual, CompareType comparison, int wanted) => comparison.IsMet(actual, wanted);

    /// <summary>Returns whether the player's number is at least the wanted one.</summary>
    static bool Reaches(int actual, int wanted) => Satisfies(actual, CompareType.GreaterOrEqual, wanted);

    static bool IsInside(RangeInt range, int value) => value >= range.min && value <= range.max;

    /// <summary>Returns whether the player owns what the stack contains, in any amount. Also true for a building skin that is in use.</summary>
    static bool Has(ItemStack stack) =>
        Wallet.Count(stack) > 0 || stack.stackType == StackType.CitySlotSkin && Town.HasSkin(stack.citySlotSkin);

    /// <summary>Returns whether a building of the town has the wanted level. Also true if the configuration has no such building.</summary>
    static bool HasLevel(CityBuildingLevelSettings wanted) =>
        Town.slots[wanted.building] is not PlayerCitySlotBuilding slot || slot.level >= wanted.requiredLevel;

    /// <summary>Returns how many buildings in the town the player may build or upgrade now, whatever they cost.</summary>
    static int CountPossibleCityUpgrades() => Town.slots.Values.OfType<PlayerCitySlotBuilding>()
        .Count(building => building.Unlocked && building.CanUpgrade && !building.BuildInProgress);

    /// <summary>Returns how many different objects the player may buy in the farm's shop now, whatever they cost.</summary>
    static int CountAvailableShopItems() =>
        ShopData.Instance.pages.Sum(page => page.ToVariant().availableElements.Count(element => element.GetRequirement().Satisfied()));

    static bool IsFinished(TutorialId tutorial) => tutorial == TutorialId.None || Tutorial.InstanceReadonly.IsFinished(tutorial);

    /// <summary>Returns whether a quest is completed, or all its tasks are done.</summary>
    static bool IsDone(QuestBaseData quest) => Quests.InstanceReadonly.IsCompleted(quest) || quest.CanComplete();

    static T Find<T>(int id) where T : GameItem => GameData.As<T>((ItemId)id, throwOnNotFound: true)!;

    /// <summary>Returns when the player last bought something in a bank, or <see cref="Timestamp.Null"/>. Promotions don't count.</summary>
    static Timestamp LastPurchase(BankType bank)
    {
        var last = Timestamp.Null;
        foreach (var package in BankData.Instance.GetPackages(bank))
            last = Timestamp.Max(last, Payments.InstanceReadonly.lastBuyTimes[package.itemId]);
        return last;
    }
}
