/*
 * Replaces the loaded game content with a small fixed set for the tests of one xUnit collection.
 * The class is both the definition of the collection and its fixture, so xUnit creates one
 * instance before the first of these tests and disposes of it after the last. The constructor
 * parses the JSON text, adds a default record for each singleton type that the text leaves out,
 * and loads the result into the shared logic core. Dispose loads the general test content again.
 * Both change state that the whole process shares, which is why the collection must not run beside
 * others.
 */
namespace Corvane.Tests;

/// <summary>A tiny configuration for tests that expect exact results, since the game's own content is often rebalanced.</summary>
/// <remarks>
/// The configuration replaces the game's content while these tests run. No other tests run at the same time.
/// The content also contains loops that must not hang the game: yeast is made of yeast, the chest "nest" contains itself,
/// and <see cref="ItemsMap"/> looks into the chest "harvest", whose contents depend on <see cref="ItemsMap"/>. The farm
/// begins with more coops than there are prices for coops.
/// </remarks>
[CollectionDefinition(nameof(SmallConfiguration), DisableParallelization = true)]
public sealed class SmallConfiguration : ICollectionFixture<SmallConfiguration>, IDisposable
{
    /// <summary>
    /// Tests expect exact results, so a changed number or row order here can break them. Some
    /// values work together. In the second block of "crate", weightNothing is added to the first
    /// row, so that row must be the empty one: it gets 0 + 2 against 2 for the plank, and about
    /// half of the draws give nothing. With the plank first, nearly every draw would give a plank.
    /// Cake needs a chain of recipes: wheat:3 makes bread, and egg:2 with bread makes cake from
    /// level 5. The level table has ten rows, while the office slot that the bureau needs requires
    /// level 99.
    /// </summary>
    const string Content = """
        {
          "Item": {
            "columns": "key complexity expCount moneyCount",
            "rows": [["wheat", 1, 1, 3], ["corn", 1.25, 1, 4], ["rye", 1.5, 2, 5], ["egg", 1.75, 3, 8], ["milk", 2, 3, 9], ["bread", 2, 4, 11], ["cake", 6, 9, 40], ["plank", 2, 0, 20], ["yeast", 0, 0, 1]],
          },
          "SpecialItem": { "goldenFeed": {} }, "Ticket": { "cargoTicket": {} },
          "FarmRecipes": { "field": { "elements": { "columns": "fileId level duration rewards", "rows": [[1, 1, "2m", "wheat:2"], [2, 1, "5m", "corn:2"], [3, 6, "3h", "rye:2"]] } } },
          "AnimalsRecipes": {
            "coop": { "perInstanceData": [{ "baseSlotCount": 1 }], "elements": [{ "fileId": 1, "level": 1, "duration": "15m", "rewards": "egg" }] },
            "cowshed": { "elements": [{ "fileId": 1, "level": 4, "duration": "20m", "rewards": "milk" }] },
          },
          "FactoryRecipes": { "bakery": { "elements": { "columns": "fileId level duration cost rewards", "rows": [[1, 1, "5m", "wheat:3", "bread"], [2, 5, "40m", "egg:2 bread", "cake"], [3, 1, "1m", "yeast wheat", "yeast"]] } } },
          "ProductionBuilding": {
            "field": { "recipes": "field", "perInstanceData": [{ "requiredLevel": 1 }] },
            "coop": { "recipes": "coop", "perInstanceData": [{ "requiredLevel": 1 }] },
            "cowshed": { "recipes": "cowshed", "perInstanceData": [{ "requiredLevel": 4 }] },
            "bakery": { "recipes": "bakery", "perInstanceData": [{ "requiredLevel": 1 }] },
          },

          "OrderBoardConfig": {
            "maxOrderComplexityByLevel": { "starting": 8, "interpolate": true, "items": { "1": 8, "10": 26 } },
            "defaultGenerator": {
              "maxStackCountByLevel": { "starting": 1, "items": { "1": 1, "3": 3, "8": 4 } },
              "itemSourceWeights": { "columns": "item weight", "rows": [["Factory", 50], ["Field", 30], ["Animals", 20]] },
              "genericFallbackItem": "wheat", "expMultiplier": 1, "moneyMultiplier": 1.2,
            },
            "simpleGenerator": { "levelRange": [1, 20], "stackCountRange": [1, 3], "itemCountRange": [2, 5], "allowedItems": "wheat corn bread" },
            "firstOrdersGenerator": { "firstOrders": [{ "required": "bread egg:2", "award": "money:30 exp:10" }] },
            "welcomeBackGenerator": { "ordersConfig": [{ "complexityMultiplier": 0.5, "stacksCount": 2 }] },
            "buildFactoryGenerator": { "maxNotProducibleOrders": 2, "differenceMaxCount": [1], "maxItemCountInOrder": [4], "maxItemsInOrder": 2 },
            "hardcoreGenerator": { "deleteFreeFactoryPercent": 30, "deleteFreeAnimalsPercent": 30, "MaxComplexityIncreaseCoef": 1.1, "MinComplexityIncreasePercent": 1.1 },
            "storageFullGenerator": { "MaxOrders": 1, "MaxDailyOrdersCreated": 4, "MaxDailyOrdersCompleted": 3, "ContainersRange": [1, 4], "AddAmountRange": [2, 8], "DurationCheckValue": 2 },
            "storageEmptyGenerator": { "MaxOrders": 1, "MaxDailyOrdersCreated": 3, "MaxDailyOrdersCompleted": 3, "OrderAmountValueRange": [1, 8], "FirstItemMaxDuration": 1, "SecondItemMaxDurationValue": 2 },
          },

          "Market": {
            "defaultGenerator": { "costFactor": [1, 2], "amountLimits": { "columns": "source limit", "rows": [["Field", 10], ["Animals", 5]] } },
            "materialGenerator": {
              "probability": 70, "slotLimits": [{ "slotCount": 4, "limit": 1 }, { "slotCount": 9, "limit": 3 }],
              "materialOffers": [{ "item": "plank", "weight": 10, "level": 5, "costFactor": [3, 4], "amount": 4 }],
            },
            "specialGenerator": { "probability": 100, "slotLimits": [{ "slotCount": 9, "limit": 2 }], "specialOffers": "bundles" },
          },
          "MarketSpecialOffers": {
            "bundles": { "elements": { "columns": "fileId level cashCost reward", "rows": [[1, 1, 6, "wheat:12"], [2, 1, 7, "corn:12"], [3, 9, 8, "egg:12"]] } },
          },

          "DropTableSimple": { "crate": { "blocks": [
            { "items": { "columns": "item weight", "rows": [["money:1", 1], ["money:5", 3]] } },
            { "weightNothing": 2, "items": { "columns": "item weight", "rows": [["", 0], ["plank", 2]] } },
          ] } },
          "MixedChest": { "chest": { "iterations": 3, "fixedRewards": "money:20", "block": { "items": { "columns": "item weight", "rows": [["money:30", 5], ["plank", 3], ["cash", 1]] } } } },
          "FixedChest": { "nest": { "rewards": "nest plank" } },
          "FarmChest": { "harvest": { "iterations": 2, "weights": "3 2 1", "fixedRewards": "money:50", "sources": { "columns": "source amount", "rows": [["Field", 4], ["Factory", 1]] } } },

          "CargoportConfig": { "Ticket": "cargoTicket", "awardPools": [{ "awards": "nest harvest" }] },
          "City": { "slots": "office" },
          "CityBuildingSlot": { "office": { "levels": [{ "requiredLevel": 99 }] } },
          "CityBuildingInstance": { "office": { "sceneId": -1, "slot": "office" } },
          "ArchitectureBureau": { "needCitySlot": "office", "silverCompass": "goldenFeed", "goldCompass": "goldenFeed" },

          "GlobalConfigs": {
            "homeScene": "farm", "entities": { "field": "field" }, "items": { "goldenFeed": "goldenFeed" },
            "levels": { "columns": "needExp", "rows": [[0], [10], [20], [30], [40], [50], [60], [70], [80], [90]] },
            "storage": { "columns": "storageLimit", "rows": [[20], [30]] },
          },
          "HomeScene": { "farm": { "initialMap": { "columns": "entityData x", "rows": [["field", 0], ["coop", 3], ["coop", 6], ["coop", 9]] } } },
          "Locale": { "Eng": { "isoCode": "Eng" } },
        }
        """;

    /// <summary>
    /// The missing singletons can only be found once the text has been read, and the core must get
    /// the complete list in one call.
    /// </summary>
    public SmallConfiguration()
    {
        // Reading starts with an empty PackIds, so the records here don't depend on the ids stored
        // for the game's content.
        var items = Read(Content).Items;
        // Counts only the records that the loop below adds.
        int id = 0;
        // ToList finishes the search before the loop starts. The loop adds to the same list that
        // is being searched, and a search still in progress could fail or give other results.
        foreach (var type in PackClasses.MissingSingletons(items).ToList())
        {
            // Needs a public constructor without parameters. The new record keeps the default
            // values of its class, so tests must not expect tuned settings from it.
            var settings = (GameItemBase)Activator.CreateInstance(type)!;
            // The counter is raised before it is used, so the first added record gets id 1 and the
            // second gets 2; id 0 is not given out.
            settings.itemId = (ItemId)(++id);
            items.Add(settings);
        }
        // From here on, code that looks up game data sees the small set, until Dispose runs.
        Load(items);
    }

    /// <summary>
    /// Without this, test classes that run later in the same process would still see the small set.
    /// </summary>
    public void Dispose() => Load(TestContent.Read());

    /// <summary>
    /// Wraps the text as a single pack file, whose name is only a label because nothing is read
    /// from disk. The content check is turned off for this text.
    /// </summary>
    static PackSet Read(string text) => PackReader.Read([PackText.Read(PackFile.From("smallConfiguration.json", text))], new PackIds(), check: false);

    /// <summary>
    /// Blocks until loading is done, because neither a constructor nor Dispose can await. GetResult
    /// rethrows a loading error as it is, not wrapped in an AggregateException.
    /// SharedLogicCore.Instance must exist before the fixture is created.
    /// </summary>
    static void Load(IEnumerable<GameItemBase> items) =>
        SharedLogicCore.Instance!.LoadConfigs(items, "test", initGlobalData: true).GetAwaiter().GetResult();
}
