/*
 * Builds one record for each kind of condition holder, asks it for its requirements as a player
 * who meets none of them, and compares a short description of the result. Records supplies the
 * rows, GetRequirement picks the interface through which a record states its conditions, and
 * Describe turns each unmet requirement into text. A requirement that is met drops out of the
 * result, so each value in the table must be out of the test player's reach. A record that forgets
 * a condition, or lists them in another order, fails its row.
 */
namespace Corvane.Tests;

/// <summary>Checks that records demand all conditions that the content files can set for them, such as the level for a building.</summary>
public class RecordRequirementTests
{
    /// <summary>The player's level. All player levels in the table are higher.</summary>
    const int PlayerLevel = 40;

    static readonly TaleData Tale = TestTales.Fair;
    /// <summary>
    /// Serves for two different conditions: some records demand that the quest is completed, others
    /// that it can be completed. The type in the description tells them apart.
    /// </summary>
    static readonly CityBuildingEntityQuestData Quest = ContentFiles.Get<CityBuildingEntityQuestData>("dogTracks");
    /// <summary>
    /// Must stay above Lot. Static fields are initialized in the order of the text, and Lot's
    /// initializer reads this one.
    /// </summary>
    static readonly CitySlotData Academy = ContentFiles.Get<CitySlotData>("academy");

    /// <summary>The academy's lot, which is in a district that the player hasn't unlocked yet.</summary>
    static readonly SceneId Lot = CityData.Instance.GetFirstSceneId(Academy);

    /// <summary>
    /// Creates a new requirement at each use, so rows don't share an object. The sale isn't running
    /// for the test player, which keeps the condition unmet.
    /// </summary>
    static PromoStateRequirement SaleIsActive => new() { promos = [TestOffers.Sale], state = PromoState.Active };

    /// <summary>Records with all their conditions, none of which the player meets, and a description of what they demand.</summary>
    /// <remarks>The description lists the conditions in their order, with the number or record that the player needs. Some conditions have neither.</remarks>
    public static TheoryData<object, string> Records => new()
    {
        // The farm
        { new EntityPerInstanceData { requiredLevel = 50, requiredPopulation = 80 }, "Population 80, Level 50" },
        { new ProductionToolData { level = 50 }, "Level 50" },
        { new RecipesUpgradesData { level = 50 }, "Level 50" },
        // The town
        { new CityDistrictData { prerequisites = new() { level = 50, population = 80 } }, "Level 50, Population 80" },
        {
            new CityBuildingInstanceData
            {
                // The lot's own conditions come first, then those of the building's first level,
                // taken from index 0 of the slot's levels. Nothing is merged: Level 45 is listed
                // although Level 50 covers it. The different numbers show which of the two sources
                // a condition comes from. Prosperity is a list with one entry per building level,
                // so 70 also belongs to the first.
                requiredLevel = 50,
                requiredPopulation = 80,
                requiredProsperity = [70],
                requiredTale = Tale,
                slotVariant = new CityBuildingSlotData { levels = [new() { requiredLevel = 45, requiredProsperity = 60 }] },
            },
            $"Level 50, Population 80, Prosperity 70, Tale {Tale.itemId:D}, Level 45, Prosperity 60"
        },
        { new FarmDogData { dogRequiredQuest = Quest }, $"QuestCompleted {Quest.itemId:D}" },
        // Trade
        { new MarketData { needCitySlot = Lot }, "CityBuildingLevel, District 1" },
        { new MarketSpecialOfferData { level = 50 }, "Level 50" },
        { new ArchitectureBureauData { needCitySlot = Lot }, "CityBuildingLevel, District 1" },
        { new CargoportConfig { requireBuilding = Academy }, "CityBuildingLevel, District 1" },
        { new CargoportConfig.ShipCost { requiredTale = Tale }, $"Tale {Tale.itemId:D}" },
        { new HydroplaneData { needCitySlot = Lot }, "CityBuildingLevel, District 1" },
        { new HydroplaneData.PlaneCost { requiredPopulation = 80 }, "Population 80" },
        { new HydroplaneIslandData { requiredLevel = 50 }, "Level 50" },
        // The story
        { new MainGoalData { minlevel = 50 }, "Level 50" },
        { new DailyQuestData { minlevel = 50 }, "Level 50" },
        {
            new StoryQuestData
            {
                // The description contains ids as numbers, hence the D format for tutorial and
                // quest. The lot adds just its building level here. The District 2 comes from
                // needDistrict, and the lot's own district isn't listed, unlike for records such
                // as MarketData.
                minlevel = 50,
                needDistrict = 2,
                needTutorial = TutorialId.FirstStartField,
                needCitySlot = Lot,
                needCitySlotLevel = 1,
                needQuest = Quest,
            },
            $"Level 50, District 2, Tutorial {TutorialId.FirstStartField:D}, CityBuildingLevel, QuestCanComplete {Quest.itemId:D}"
        },
        {
            new ScenarioQuestData
            {
                // Like the story quest above, but with a tale as the last condition instead of a
                // quest.
                minlevel = 50,
                needDistrict = 2,
                needTutorial = TutorialId.FirstStartField,
                needCitySlot = Lot,
                needCitySlotLevel = 1,
                needTale = Tale,
            },
            $"Level 50, District 2, Tutorial {TutorialId.FirstStartField:D}, CityBuildingLevel, Tale {Tale.itemId:D}"
        },
        { new TaleData { level = 50, orTutorial = TutorialId.FirstStartField, requiredTale = Tale }, $"LevelOrTutorial 50, Tale {Tale.itemId:D}" },
        { new DefaultTaleActionData { needCitySlot = Lot, needCitySlotLevel = 1, needDistrict = 2 }, "CityBuildingLevel, District 1, District 2" },
        // Games and rewarded videos
        { new BlastData { needCitySlot = Lot }, "CityBuildingLevel, District 1" },
        { new ExpeditionData { level = 50 }, "Level 50" },
        { new AdvertisementData { minLevel = 50 }, "Level 50" },
        // Events and offers
        { new GoldDiggerEventData { level = 50, promoStateRequirements = [SaleIsActive] }, "Level 50, PromoState" },
        { new SeasonPassData { level = 50 }, "Level 50" },
        {
            new BankOfferPromoData
            {
                // The test player must own less than 90 cash and must not count as paying, or
                // these conditions would be met and vanish from the result. A currency requirement
                // is described by its currency, so Cash 90 stands for the whole entry. The
                // promotion and the paying state have no number.
                level = 50,
                promoRequirements = [SaleIsActive],
                currencyRequirements = [new() { currencyType = CurrencyType.Cash, amount = 90, requirementType = CompareType.GreaterOrEqual }],
                payingRequirement = PayingRequirement.Paying,
            },
            "Level 50, PromoState, Cash 90, Paying"
        },
        { new BankBarnOfferPromoData { level = 50, barnLevel = new(3, 5) }, "Level 50, StorageLevel" },
        { new EventBankOfferPromoData { level = 50, eventData = TestEvents.Race }, "Level 50, PromotionTimeFromStart" },
        { new SeasonPassBankOfferPromoData { level = 50, seasonPassData = new() }, "SeasonPassPlayerTimeFromStart, Level 50" },
        {
            new CurrencyOfferPromoData
            {
                // These offers keep their conditions in a separate object, which several kinds of
                // promotions share. Each condition has its own number, so a mix-up such as city
                // buildings with farms would show in the description. Here the promotion comes
                // after the paying state, while BankOfferPromoData lists it right after the level.
                purchasePromoRequirements = new()
                {
                    levels = [AtLeast(50)],
                    currencyRequirements = [new() { currencyType = CurrencyType.Money, amount = 900, requirementType = CompareType.GreaterOrEqual }],
                    paying = PayingRequirement.Paying,
                    promoRequirements = [SaleIsActive],
                    unbuildedCityBuildsRequirements = [AtLeast(60)],
                    unbuildedFarmRequirements = [AtLeast(700)],
                },
            },
            "Level 50, Money 900, Paying, PromoState, UnbuildedCityBuilds 60, UnbuildedFarms 700"
        },
        { new MultiPackageOfferPromoData { purchasePromoRequirements = new() { levels = [AtLeast(50)] } }, "Level 50" },
        { new MoneyDeficitPackagesPromoData { purchasePromoRequirements = new() { levels = [AtLeast(50)] } }, "Level 50" },
        { new CashTreeOfferPromoData { skin = TestOffers.Look.skin, purchasePromoRequirements = new() { levels = [AtLeast(50)] } }, "Level 50" },
        { new FarrowindMigrationPromoData { dogHouseQuest = Quest }, $"QuestCompleted {Quest.itemId:D}" },
    };

    /// <summary>
    /// The rows are created before the test method runs, so they can't rely on the player that it
    /// sets up.
    /// </summary>
    [Theory, MemberData(nameof(Records))]
    public void RecordDemandsAllItsConditions(object record, string demanded)
    {
        // The player must exist before the requirements are requested, because they are compared
        // with the player's state as they are created.
        using var player = new TestPlayer(PlayerLevel);
        // Null means that nothing is missing. As an empty sequence, it gives an empty description,
        // and the failure then shows what was expected instead of a null reference.
        var requirements = GetRequirement(record) ?? Enumerable.Empty<Requirement>();
        Assert.Equal(demanded, string.Join(", ", requirements.Select(Describe)));
    }

    /// <summary>
    /// Conditions come in three forms: without an argument, for a building level counted from 0,
    /// and for a schedule. Records with none of them throw, so that a wrong row in the table can't
    /// pass unnoticed.
    /// </summary>
    static Requirement? GetRequirement(object record) => record switch
    {
        IHasPrerequisites simple => simple.GetRequirement(),
        IHasPrerequisites<int> building => building.GetRequirement(0), // The conditions for its first level
        IHasPrerequisites<ScheduleId> promotion => promotion.GetRequirement(ScheduleId.Forever),
        _ => throw new ArgumentException($"{record.GetType().Name} has no conditions."),
    };

    /// <summary>
    /// A value of 0 stands for a condition without a number, such as PromoState, and is left out. A
    /// level requirement of 50 becomes "Level 50".
    /// </summary>
    static string Describe(Requirement requirement) => requirement.value == 0 ? $"{requirement.type}" : $"{requirement.type} {requirement.value}";

    /// <summary>
    /// With the player at level 40, AtLeast(50) is unmet and shows up as "Level 50". A comparison
    /// in the other direction would be met and leave no trace.
    /// </summary>
    static PurchasePromoRequirements.DefaultValueRequirement AtLeast(int value) => new() { value = value, requirementType = CompareType.GreaterOrEqual };
}
