/*
 * Completes a quest by working on its first uncompleted task until none is left: Do finds the
 * task, Work picks the method for its type, and Do then looks again. Below that, the methods call
 * each other recursively: a good needs a producer, buying the producer can require citizens or
 * prosperity, and the upgrades that bring those need goods again. Items without a producer and
 * stacks without an item are simply given, which ends such a chain. The class keeps no game state
 * of its own. It reads the modules, and changes them only with requests that Send finishes one
 * after the other.
 */
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Does the tasks of quests as players do: sows, feeds, mills, bakes, builds and delivers. Money, materials and time are unlimited.</summary>
sealed class QuestPlayer(TestApp app)
{
    /// <summary>
    /// These properties look up the current instance on each access, so they still work after a
    /// restart has replaced it.
    /// </summary>
    static Inventory Wallet => Inventory.InstanceReadonly;
    static PlayerCity City => PlayerCity.InstanceReadonly;
    static GameScenePlayerCity Town => GameScenePlayerCity.Get()!;

    /// <summary>Returns false if the next task requires buildings for which the player's level is too low.</summary>
    public static bool CanDo(ClientQuestBehaviour quest) => quest.progress!.GetFirstUncompletedStep()?.step is not HaveAllCityBuildingsStep homes
        || homes.slots.All(home => ((PlayerCitySlotBuilding)City.slots[home.sceneId]!).data!.levels[homes.requiredLevel - 1].requiredLevel <= Wallet.level);

    /// <summary>Does all tasks of a quest.</summary>
    public void Do(ClientQuestBehaviour quest)
    {
        for (int i = 0; quest.progress!.GetFirstUncompletedStep() is { } task; i++)
        {
            // The counter covers the whole quest, not a single task: two tasks that need 60 and 40
            // rounds just pass, while 60 and 41 fail here.
            Assert.True(i < 100, $"A task of {quest.data.assetName} isn't completed after 100 attempts: {task.GetProgress()}/{task.GetTargetValue()}");
            Work(task);
        }
    }

    /// <summary>Gives the player items or currencies in the same way as the game's own rewards.</summary>
    public void Give(params ItemStack[] stacks) => Send(new GiveStacks { stacks = stacks });

    void Work(QuestStepProgress task)
    {
        switch (task.step)
        {
            // Only the first accepted item is made. A step with an empty list doesn't match and
            // ends in the default case.
            case CollectRecipeStep { anyItem: [var good, ..] }:
                Make(good);
                break;
            case OrderCompleteStep:
                Deliver();
                break;
            case GenericTriggerStep { trigger: Quests.QuestTrigger.CargoportOrderCompleted }:
                LoadShip();
                break;
            case HaveCityBuildingsStep step:
                UpgradeBuilding(Town.GetSlot(step.GetSlotId(task)));
                break;
            case HaveAllCityBuildingsStep step:
                UpgradeBuilding(Town.GetSlot(step.slots.First(slot => !step.IsReached(slot)).sceneId));
                break;
            case UnlockDistrictStep:
                OpenDistrict();
                break;
            case HaveCityDecoractionsStep:
                Decorate();
                break;
            case DevelopCityStep step:
                // If no building qualifies, FindBuilding returns null, and the assertion at the
                // start of UpgradeBuilding fails.
                UpgradeBuilding(FindBuilding(step.NeedsPeople(task)));
                break;
            default:
                Assert.Fail($"Tasks of the type {task.step.GetType().Name} aren't supported");
                break;
        }
    }

    /// <summary>Produces an item, and first everything that it is made of. If nothing on the farm produces the item, the player gets it for free.</summary>
    void Make(ItemData good)
    {
        // Goods of a manufacture have no recipe to start, so they must branch off before the
        // recipe lookup.
        if (ItemsMap.Instance.GetManufactureBuilding(good.itemId) is { } millData)
        {
            Mill(millData);
            return;
        }
        if (ItemsMap.Instance.GetProductionBuilding(good.itemId, out var recipe) is not { } data)
        {
            Give(ItemStack.Item(good, 1));
            return;
        }
        Assert.True(recipe!.level <= Wallet.level, $"{good.assetName} can be produced only from level {recipe.level}, but the player has level {Wallet.level}");
        var id = Have(data);
        if (Recipes.InstanceReadonly.buildings[id] is RecipeHostTree { IsDecayed: true })
        {
            // A decayed tree yields nothing more. Once it is chopped, Have finds another tree or
            // buys one, so the id must be read again.
            Send(new Recipes.ChopTree { building = id });
            id = Have(data);
        }
        var host = Recipes.InstanceReadonly.buildings[id]!;
        // A host that is already finished, or can't start anything now, is left as it is, and the
        // code goes on to wait for it and collect.
        if (!host.Finished && host.CanStart)
        {
            Collect(recipe.cost);
            Send(new Recipes.AddRecipes { recipe = recipe, list = [new(id, host.FindFreeSlot())] });
        }
        host = Recipes.InstanceReadonly.buildings[id]!;
        if (!host.Finished)
            WaitFor(host.FinishTime);
        host = Recipes.InstanceReadonly.buildings[id]!;
        // The finished slot can hold a different recipe that was started earlier, so the room is
        // made for its rewards, not for those of the wanted recipe. Callers repeat until they have
        // enough.
        MakeRoom(host.RecipeFromSlot(host.FindFinishedSlot())!.rewards);
        Send(new Recipes.CollectRecipes { list = [new(id, host.FindFinishedSlot())] });
    }

    void Mill(ManufactureData data)
    {
        var id = Have(data);
        // Feeds the mill only while its whole storage is empty. If a slot is already occupied,
        // that product is collected without using any crops.
        while (Manufacture.InstanceReadonly.GetManufacture(id)!.storage.All(slot => !slot.isOccupied))
        {
            var crop = data.manufacture.incoming[0].item;
            Collect([crop]);
            Send(new Manufacture.PutItemRequest { sceneId = id, incoming = crop });
        }
        MakeRoom(data.manufacture.reward);
        Send(new Manufacture.CollectItemsRequest
        {
            sceneId = id,
            slots = [Array.FindIndex(Manufacture.InstanceReadonly.GetManufacture(id)!.storage, slot => slot.isOccupied)]
        });
    }

    /// <summary>Makes sure that the player has these items: produces them, or adds what can't be produced.</summary>
    void Collect(IEnumerable<ItemStack> wanted)
    {
        // Producing one item can use up another one.
        while (wanted.FirstOrDefault(stack => Wallet.Count(stack) < stack.amount) is { exists: true } missing)
        {
            // Make adds one harvest or batch, and the loop checks again. Give adds the full stack
            // and not the difference: a player with 30 of 100 coins gets 100 more.
            if (missing.item is { } good)
                Make(good);
            else
                Give(missing);
        }
    }

    /// <summary>Returns the id of a finished building of this type. Buys one if the player has none.</summary>
    SceneId Have(BuildingData data)
    {
        if (Find() == SceneId.None)
            Buy(data);
        var id = Find();
        // Construction can have several steps, so the object is read again after each one. Fields,
        // trees and other objects that aren't a PlayerBuilding skip the loop.
        while (PlayerMap.InstanceReadonly.objects[id] is PlayerBuilding { IsBuilt: false } site)
        {
            WaitFor(site.stepTime);
            Send(new PlayerMap.BuildBuildingStepRequest { id = id });
        }
        return id;

        SceneId Find() => PlayerMap.InstanceReadonly.objects.GetAllEntityById(data).Select(pair => pair.Key).FirstOrDefault();
    }

    void Buy(BuildingData data)
    {
        var offer = (ShopEntityItemData)ShopData.Instance.GetAvailableItem(data)!;
        // Requirements come before the cost, because the upgrades in Satisfy spend money and
        // materials that were collected for the purchase.
        Satisfy(data.assetName, offer.GetRequirement());
        Collect(offer.Cost);
        Send(new PlayerMap.SpawnFromShopRequest { itemData = offer, x = 1, y = 1 });
    }

    void Deliver()
    {
        var board = Orderboard.InstanceReadonly;
        WaitFor(board.collectTime);
        int index = Array.FindIndex(board.orders, order => order is { IsCooldown: false });
        Collect(board.orders[index]!.required);
        MakeRoom(board.orders[index]!.AwardWithPerks);
        Send(new Orderboard.CollectOrderRequest { orderId = index });
    }

    void LoadShip()
    {
        var ships = Cargoport.InstanceReadonly.ships!;
        // A ship without a finish time can still be loaded. If there is none, the first ship is
        // awaited and emptied, and then loaded again.
        int id = Array.FindIndex(ships, ship => ship is { finishTime.IsNull: true });
        if (id < 0)
        {
            id = 0;
            WaitFor(ships[0]!.finishTime);
            MakeRoom(ships[0]!.award.Select(slot => slot.item));
            Send(new Cargoport.GetItemsRequest { ships = [new() { shipId = 0, items = [.. Enumerable.Range(0, ships[0]!.award.Length)] }] });
        }
        for (int i = 0; i < Cargoport.InstanceReadonly.ships![id]!.required.Length; i++)
        {
            // Collects the goods for one slot right before loading them, so that producing the
            // goods for a later slot can't use them up.
            Collect([Cargoport.InstanceReadonly.ships[id]!.required[i].item]);
            Send(new Cargoport.AddItemsRequest { shipId = id, itemIndex = i });
        }
    }

    /// <summary>Upgrades a building of the town by one level, and first all buildings that this requires.</summary>
    void UpgradeBuilding(CitySlotBehaviour? lot)
    {
        var building = Assert.IsAssignableFrom<CityBuildingBehaviour>(lot);
        // Copies the list, because the upgrades in the loop can change which dependencies are
        // active. A dependence on level 0 counts as level 1, so an unbuilt one is built once; one
        // at level 1 that must reach 3 is upgraded twice.
        foreach (var dependence in building.GetActiveDependencies().ToArray())
            while (dependence.Slot!.clientLevel < Math.Max(dependence.Level, 1))
                UpgradeBuilding(dependence.Slot);
        Satisfy(building.slotData.assetName, building.GetRequirement());
        Collect(building.levelData.cost);
        // The same request is sent twice: here it starts the construction, and after the step time
        // it completes it. Each has its own cost.
        Send(new PlayerCity.UpgradeBuilding { sceneId = building.sceneId });
        WaitFor(building.profileSlot.stepTime);
        Collect(building.levelData.finishCost);
        Send(new PlayerCity.UpgradeBuilding { sceneId = building.sceneId });
    }

    void Decorate()
    {
        var decoration = Town.GetSlots<CityDecorationBehaviour>().First(decoration => decoration is { CanBuildNow: true, sceneSlot.initialLevel: 0 });
        Collect(decoration.slotData.cost);
        Send(new PlayerCity.StartBuildDecor { sceneId = decoration.sceneId });
        // Some decorations are complete after the first request and have no building time to wait
        // for.
        if (decoration.IsBuilt)
            return;
        WaitFor(decoration.profileSlot.stepTime);
        Send(new PlayerCity.CompleteBuildDecor { sceneId = decoration.sceneId });
    }

    void OpenDistrict()
    {
        var next = Town.GetDistrict(CityDistrictBehaviour.NextDistrictId)!;
        Satisfy(next.Data.assetName, next.Data.GetRequirement());
        Collect(next.Data.cost);
        Send(new PlayerCity.UnlockDistrict { districtIndex = next.Id });
    }

    /// <summary>Upgrades buildings until the town meets a requirement. The player's level must already be high enough.</summary>
    void Satisfy(string name, Requirement? missing)
    {
        // Null means that nothing is missing.
        foreach (var one in missing ?? Enumerable.Empty<Requirement>())
        {
            Assert.True(one.type is Requirement.Type.Population or Requirement.Type.Prosperity, $"{name} at level {Wallet.level}: {one}");
            // Check returns true as long as the requirement is not met. A lack of 10 citizens
            // takes three passes if each upgrade adds 4.
            while (one.Check())
                UpgradeBuilding(FindBuilding(one.type == Requirement.Type.Population)
                    ?? throw new InvalidOperationException($"{name} at level {Wallet.level}: {one}, but the town has {City.population} and {City.prosperity}"));
        }
    }

    /// <summary>Returns a building whose upgrade adds citizens or prosperity, preferably one without further requirements. Null if there is none.</summary>
    /// <param name="isHome">Whether the upgrade must add citizens. Otherwise it must add prosperity.</param>
    static CityBuildingBehaviour? FindBuilding(bool isHome) => Town.GetSlots<CityBuildingBehaviour>()
        .Where(building => building is { Interactable: true, CanUpgrade: true }
            && (isHome ? building.levelData.population > building.profileSlot.population : building.levelData.prosperity > building.profileSlot.prosperity))
        .MinBy(building => building.GetRequirementWithDependencies()?.Count() ?? 0);

    void MakeRoom(IEnumerable<ItemStack> goods)
    {
        while (!Wallet.EnoughStorageLimit(goods))
        {
            // The entry after the current level holds the price of the next one: at storage level
            // 2, the cost comes from entry 3. Large rewards can take several upgrades.
            Give(GlobalConfigs.Instance.storage[Wallet.storageLevel + 1].cost);
            Send(new Inventory.UpgradeStorage());
        }
    }

    /// <summary>
    /// Callers finish or collect something right after this, so the time must have passed when it
    /// returns. A time that has already passed sends nothing.
    /// </summary>
    void WaitFor(Timestamp time)
    {
        if (!time.Passed)
            Send(new Journal.StopClock { time = time });
    }

    /// <summary>
    /// Blocks until the server has approved the request, so the next line of a caller can rely on
    /// its result.
    /// </summary>
    void Send(RequestBase request) => app.Await(request.WaitForServerApprove());

    /// <summary>Adds items and currencies to the player's inventory.</summary>
    public sealed class GiveStacks : Module<Inventory>.Request
    {
        public ItemStack[] stacks = [];

        /// <summary>
        /// Skips the storage check, because MakeRoom gives the materials for a larger barn just
        /// when the barn has no room.
        /// </summary>
        protected override void Process(Inventory inventory) => inventory.Award(stacks, checkStorage: false, TransactionSource.Cheat);
    }
}
