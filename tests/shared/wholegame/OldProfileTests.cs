using System.Reflection;
using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

public class OldProfileTests
{
    /// <summary>A member that is missing in a stored document can be null after reading. The module must then create it.</summary>
    /// <param name="oldest">Whether the documents have the first version, and must be converted as well.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task ModulesCreateMembersThatOldDocumentsLack(bool oldest)
    {
        var old = new ProfileData { Id = "player", Data = new() };
        foreach (var (name, type) in Module.allModules)
            old[name] = new BsonDocument("v", oldest ? 0 : ReflectionInitialization.GetModuleVersion(type)).ToBson();
        using var stream = new MemoryStream();
        Helpers.SerializeProfileData(old, stream);

        var sides = await ProfilePair.Start(stream.ToArray());

        var missing = from entry in Module.allModules
                      let fresh = Activator.CreateInstance(entry.type)
                      let loaded = sides.Server.GetModule(entry.type, readOnly: true)
                      from member in StoredMembers(entry.type)
                      where member.GetValue(fresh) != null && member.GetValue(loaded) == null
                      select $"{entry.name}.{member.Name}";
        Assert.Empty(missing);
    }

    /// <summary>An update gave the doghouse fewer but larger rewards. Players who had collected some of the old ones still get about the old total.</summary>
    [Fact]
    public async Task DoghouseOfAnOldProfileGivesItsPromisedTotal()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 40 });
        var skin = player.Ask(() => CityData.Instance.GetSlotData(FarmDogData.Instance.doghouseSlot)!.SlotSkins.First());
        await player.Play(new TestRequests.PayForSkin { skin = skin });
        var loaded = await GamePlayer.Create(
            StoredProfile.Edit(player.Stored, rewards => rewards["skinRewards"][0]["process"][0]["rewardIndex"] = 9, nameof(SkinReward)));
        loaded.Wait(Duration.Hours(108));
        int money = loaded.Inventory.money;
        while (await loaded.TrySend(new SkinReward.Collect { sceneId = FarmDogData.Instance.doghouseSlot, skin = skin }) == null)
            loaded.Wait(Duration.Days(1));
        Assert.InRange(9 * 150 + loaded.Inventory.money - money, 2100, 2200);
    }

    /// <summary>The first build stored the energy of the sorting yard in another form. Its players get the energy of a new player instead.</summary>
    [Fact]
    public async Task EnergyOfTheOldestProfilesStartsAgain()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.BlastEnergy(90));

        var loaded = await GamePlayer.Create(StoredProfile.Edit(player.Stored, wallet => wallet.Remove("v"), nameof(Inventory)));

        Assert.Equal(
            GlobalConfigs.Instance.newPlayerResources.Single(stack => stack.IsCurrency(CurrencyType.BlastEnergy)).amount,
            loaded.Inventory.blastEnergy);
        Assert.Equal(player.Inventory.cash, loaded.Inventory.cash);
    }

    /// <summary>The first build had no roads, so its buildings may stand where roads are now.</summary>
    [Fact]
    public async Task BuildingsOfTheOldestFarmsAreMovedToFreeLand()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 1 });
        var (id, host) = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostFarm));
        var crop = host.data.elements[0];
        await player.Play(new Recipes.AddRecipe { building = id, recipe = crop });
        Assert.NotEmpty(Misplaced(player));
        byte[] old = StoredProfile.Edit(player.Stored, document => document.Remove("v"),
            nameof(Recipes), nameof(PlayerMap), nameof(PlayerCity), nameof(Expansions));
        // The first build also didn't store the growing time of crops.
        old = StoredProfile.Edit(old, recipes => recipes["buildings"][$"{(int)id}"].AsBsonDocument.Remove("duration"), nameof(Recipes));

        var loaded = await GamePlayer.Create(old);

        Assert.Empty(Misplaced(loaded));
        Assert.Equal(crop.duration, ((RecipeHostFarm)loaded.Server<Recipes>().buildings[id]!).Duration);
        Assert.Equal(player.Server<PlayerCity>().population, loaded.Server<PlayerCity>().population);

        // The player gets a compensation for the rearranged farm, but only once.
        int money = loaded.Server<Inventory>().money;
        await loaded.Play(new PlayerMap.ClaimMigrationReward());
        await loaded.Play(new PlayerMap.ClaimMigrationReward());
        Assert.Equal(money + 450, loaded.Server<Inventory>().money);
    }

    /// <summary>Early builds stored neither which run of a season or race the player takes part in, nor the end of the season.</summary>
    [Fact]
    public async Task SeasonAndRaceOfAnOldProfileContinueToTheirEnd()
    {
        var player = await RaceTests.CreatePlayer();
        await player.Play(new TestRequests.SetLevel { level = 20 });
        await player.Play(new SeasonPass.Start { item = ContentFiles.Get<SeasonPassData>("lanternWalk") });
        await PromotionTests.Start(player, TestEvents.Race);
        var (now, ends) = player.Ask(() => (Timestamp.Now, (SeasonPass.InstanceReadonly.EndTime, RaceTests.Progress.EndTime)));

        byte[] old = StoredProfile.Edit(player.Stored, document => document.Remove("v"), nameof(SeasonPass), nameof(Promotions));
        old = StoredProfile.Edit(old, season => Forget(season["progress"], "scheduleId", "guid", "endTime"), nameof(SeasonPass));
        old = StoredProfile.Edit(old, promotions => Forget(promotions["progress"][0], "ScheduleId", "guid"), nameof(Promotions));
        player = await GamePlayer.Create(old);
        player.MoveTo(now);
        Assert.Contains(TestEvents.Race, player.Server<Promotions>().progress.Keys);
        Assert.Equal(ends, player.Ask(() => (SeasonPass.InstanceReadonly.EndTime, RaceTests.Progress.EndTime)));

        static void Forget(BsonValue progress, params string[] members)
        {
            foreach (string member in members)
                progress.AsBsonDocument.Remove(member);
        }
    }

    /// <summary>The academy's tale was added later. Players who already had the academy don't have to play the tale.</summary>
    [Fact]
    public async Task OwnersOfTheAcademyHaveCompletedItsTale()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 30 });

        var loaded = await GamePlayer.Create(StoredProfile.Edit(player.Stored, city => city.Remove("v"), nameof(PlayerCity)));

        Assert.Equal([GlobalConfigs.Instance.tales.labStory!], loaded.Server<Tales>().completed);
    }

    /// <summary>In older builds, this quest asked for new inhabitants. Now it asks for upgraded homes, and counts those that the player already has.</summary>
    [Fact]
    public async Task QuestWithAChangedTaskCountsExistingBuildings()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 21 });
        QuestBaseData town = GameData.All<MainGoalData>().Single(), homes = GameData.All<StoryQuestData>().Single(quest => quest.name == "fullHouse");
        await player.Play(new Begin { quests = [town, homes] });
        byte[] old = StoredProfile.Edit(player.Stored, quests => quests["progress"]["2"]["steps"] = quests["progress"]["1"]["steps"], nameof(Quests));

        player = await GamePlayer.Create(old);
        Assert.Equal((6, 7), player.Ask(() => (Quests.InstanceReadonly.Find(homes)!.GetProgress(), Quests.InstanceReadonly.Find(homes)!.GetTargetValue())));
        await player.Play(new TestRequests.SetCityLevel { sceneId = CityData.Instance.AllSlots.Single(lot => lot.name == "farmHouse").sceneId, level = 2 });
        await player.Play(new Quests.CompleteQuest { questId = (QuestId)2 });
    }

    sealed class Begin : Module<Quests>.Request
    {
        public QuestBaseData[] quests = [];

        protected override void Process(Quests module)
        {
            foreach (var quest in quests)
            {
                var progress = new ScenarioQuestProgress();
                progress.Init(quest);
                progress.Start();
                module.AddGenericQuest(progress);
            }
        }
    }

    /// <summary>Returns the names of all buildings that stand on a road, on closed land or on another building.</summary>
    static List<string> Misplaced(GamePlayer player) => player.Ask(() =>
    {
        var scene = GlobalConfigs.Instance.homeScene;
        var free = Expansions.InstanceReadonly.UnlockedExpansions.SelectMany(zone => scene.expansions[(int)zone].rect.Cells).Except(scene.roads).ToHashSet();
        return PlayerMap.InstanceReadonly.objects.Values.Where(entity => !Cells(entity).All(free.Remove)).Select(entity => entity.data!.name).ToList();
    });

    static IEnumerable<Vector2Int> Cells(PlayerEntity entity) =>
        from x in Enumerable.Range((int)entity.x, (int)entity.data!.sizeX)
        from y in Enumerable.Range((int)entity.y, (int)entity.data!.sizeY)
        select new Vector2Int(x, y);

    static IEnumerable<PropertyInfo> StoredMembers(Type module) =>
        module.GetProperties().Where(property => property.SetMethod != null && property.GetIndexParameters().Length == 0);
}
