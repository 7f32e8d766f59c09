using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Checks that a restart of the game doesn't change the player's profile.</summary>
public class RestartTests
{
    /// <summary>An event that takes place on an island.</summary>
    static readonly ExpeditionEventData Journey = ContentFiles.Get<ExpeditionEventData>("riverReturns");

    /// <summary>The player quits in the middle of everything. At the next start, modules may repair only what is damaged.</summary>
    [Fact]
    public async Task StartingTheGameAgainChangesNothing()
    {
        var player = await CreateBusyPlayer();
        string[] modules = [.. Module.allModules.Where(module => module.type.IsAssignableTo(typeof(IModuleValidate))).Select(module => module.name)];

        var before = StoredProfile.Read(player.Stored);
        await player.RunOnServer(new Status.ValidateModules { validateList = [.. modules] });
        var after = StoredProfile.Read(player.Stored);

        var changed = modules.Where(module => !before[module].AsSpan().SequenceEqual(after[module]));
        Assert.Equal([], changed);
    }

    /// <summary>Creates a player for whom something is in progress in each part of the game.</summary>
    static async Task<GamePlayer> CreateBusyPlayer()
    {
        var player = await GrownPlayer.Create();
        player.MoveTo(player.Ask(() => Journey.NearestSchedule.startTime));
        await player.StartPromotion(Journey);
        await RepairShortcuts(player);

        await ClearLand(player);
        await Trade(player);
        await StartMill(player);
        await player.Play(new Quests.StartQuest { quest = ContentFiles.Get<StoryQuestData>("firstLoaves") });
        await player.Play(new Blast.Start());
        await VisitIsland(player);
        return player;
    }

    /// <summary>
    /// Repairs what the player lacks because of the jump to a high level and to the time of the event: finished tutorials, a level of the
    /// puzzle and new orders of the bureau.
    /// </summary>
    static async Task RepairShortcuts(GamePlayer player)
    {
        await player.RunOnServer(new Status.ValidateModules { validateList = [nameof(Modules.Tutorial), nameof(Blast), nameof(ArchitectureBureau)] });
        player.Reload();
    }

    /// <summary>Clears land. The player hasn't opened it yet.</summary>
    static async Task ClearLand(GamePlayer player)
    {
        var land = ExpansionsConfig.Instance.farm[0];
        await player.Give(land.cost);
        await player.Play(player.Ask(new SimulatedPlayerTown().OpenLand)!);
        player.Wait(land.time);
    }

    /// <summary>Loads a part of a ship, sends a plane, completes an order of the bureau and buys a slot of the market.</summary>
    static async Task Trade(GamePlayer player)
    {
        await player.Give(ItemStack.Ticket(player.Ask(() => CargoportConfig.Instance.Ticket), 1));
        await player.Play(new Cargoport.AddItemsRequest { useTicket = true });

        var island = ContentFiles.Get<HydroplaneIslandData>("starfishIsland");
        await player.Give(island.flyCost);
        await player.Play(new Hydroplanes.SendPlaneRequest { itemId = island.itemId });

        await player.Give(player.Server<ArchitectureBureau>().order!.required);
        await player.Play(new ArchitectureBureau.CompleteOrder());
        await player.Play(new Market.PurchaseSlot());
    }

    /// <summary>Puts crops into a mill, which is then at work.</summary>
    static async Task StartMill(GamePlayer player)
    {
        const int portions = 8;
        var (sceneId, mill) = player.Ask(() => Manufacture.InstanceReadonly.buildings.First());
        var crops = mill.Data.manufacture.incoming[0].item;
        await player.Give(crops.WithAmount(crops.amount * portions));
        await player.Play(new Manufacture.PutItemRequest { sceneId = sceneId, incoming = crops, multiplier = portions });
    }

    /// <summary>Goes to the island of the event and returns to the farm.</summary>
    static async Task VisitIsland(GamePlayer player)
    {
        await player.Play(new ExpeditionScenes.Warp { access = Journey.expedition!.AllSceneNodes.First() });
        await player.Play(new ExpeditionScenes.Warp());
    }
}
