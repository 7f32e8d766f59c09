using Corvane.Modules;
using MongoDB.Bson;

namespace Corvane.Tests;

/// <summary>Loads profiles as older builds have stored them, and checks that players keep what they have.</summary>
public class OldProfileTests
{
    /// <summary>The modules with the farm and the town, which are converted together.</summary>
    static readonly string[] FarmModules = [nameof(Recipes), nameof(PlayerMap), nameof(PlayerCity), nameof(Expansions)];

    /// <summary>A member that is missing in a stored document can be null after reading. The module must then create it.</summary>
    /// <param name="isOldest">Whether the documents have the first version, and must be converted as well.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task ModulesCreateMembersThatOldDocumentsLack(bool isOldest)
    {
        var old = new ProfileData { Id = "player", Data = new() };
        foreach (var (name, type) in Module.allModules)
            old[name] = new BsonDocument("v", isOldest ? 0 : ReflectionInitialization.GetModuleVersion(type)).ToBson();

        var sides = await ProfilePair.Start(StoredProfile.Write(old));

        Assert.Empty(Module.allModules.SelectMany(module => FindMissingMembers(module.type, sides.Server.GetModule(module.type, readOnly: true))));
    }

    /// <summary>An update gave the doghouse fewer but larger rewards. Players who had collected some of the old ones still get about the old total.</summary>
    [Fact]
    public async Task DoghouseOfAnOldProfileGivesItsPromisedTotal()
    {
        const int oldReward = 150, collectedRewards = 9, promisedTotal = 2100;
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 40 });
        await player.Play(new TestRequests.PayForSkin { skin = Doghouse.Skin });
        byte[] old = StoredProfile.Edit(
            player.Stored, rewards => rewards["skinRewards"][0]["process"][0]["rewardIndex"] = collectedRewards, nameof(SkinReward));
        player = await GamePlayer.Create(old);
        player.Wait(collectedRewards * Duration.Hours(12)); // The old rewards came every 12 hours.

        int money = player.Inventory.money;
        await Doghouse.CollectAllRewards(player, Duration.Days(1));
        int newRewards = player.Inventory.money - money;
        Assert.InRange(collectedRewards * oldReward + newRewards, promisedTotal, promisedTotal + 100);
    }

    /// <summary>The first build stored the energy of the sorting yard in another form. Its players get the energy of a new player instead.</summary>
    [Fact]
    public async Task EnergyOfTheOldestProfilesStartsAgain()
    {
        var player = await GamePlayer.Create();
        await player.Give(ItemStack.BlastEnergy(90));

        var loaded = await GamePlayer.Create(MakeOldest(player.Stored, nameof(Inventory)));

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
        Assert.NotEmpty(FindMisplacedBuildings(player));

        var loaded = await GamePlayer.Create(MakeOldest(player.Stored, FarmModules));

        Assert.Empty(FindMisplacedBuildings(loaded));
        Assert.Equal(player.Server<PlayerCity>().population, loaded.Server<PlayerCity>().population);
        // The player gets a compensation for the rearranged farm, but only once.
        int money = loaded.Inventory.money;
        await loaded.Play(new PlayerMap.ClaimMigrationReward());
        await loaded.Play(new PlayerMap.ClaimMigrationReward());
        const int compensation = 450;
        Assert.Equal(money + compensation, loaded.Inventory.money);
    }

    /// <summary>The first build didn't store how long the crop on a field needs.</summary>
    [Fact]
    public async Task CropsOfTheOldestFarmsKeepTheirGrowingTime()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 1 });
        var (id, field) = player.Ask(() => Recipes.InstanceReadonly.buildings.First(pair => pair.Value is RecipeHostFarm));
        var crop = field.data.elements[0];
        await player.Play(new Recipes.AddRecipe { building = id, recipe = crop });
        byte[] old = StoredProfile.Edit(
            player.Stored, recipes => recipes["buildings"][$"{(int)id}"].AsBsonDocument.Remove("duration"), nameof(Recipes));

        var loaded = await GamePlayer.Create(MakeOldest(old, FarmModules));

        Assert.Equal(crop.duration, ((RecipeHostFarm)loaded.Server<Recipes>().buildings[id]!).Duration);
    }

    /// <summary>Early builds stored neither which run of a season or race the player takes part in, nor the end of the season.</summary>
    [Fact]
    public async Task SeasonAndRaceOfAnOldProfileContinueToTheirEnd()
    {
        var player = await RaceSteps.CreatePlayer();
        await player.Play(new TestRequests.SetLevel { level = 20 });
        await player.Play(new SeasonPass.Start { item = ContentFiles.Get<SeasonPassData>("lanternWalk") });
        await player.StartPromotion(TestEvents.Race);
        var now = player.Ask(() => Timestamp.Now);
        var seasonEnd = player.Ask(() => SeasonPass.InstanceReadonly.EndTime);
        var raceEnd = player.Ask(() => RaceSteps.Progress.EndTime);

        byte[] old = MakeOldest(player.Stored, nameof(SeasonPass), nameof(Promotions));
        old = StoredProfile.Edit(old, season => Forget(season["progress"], "scheduleId", "guid", "endTime"), nameof(SeasonPass));
        old = StoredProfile.Edit(old, promotions => Forget(promotions["progress"][0], "ScheduleId", "guid"), nameof(Promotions));
        player = await GamePlayer.Create(old);
        player.MoveTo(now);
        Assert.Contains(TestEvents.Race, player.Server<Promotions>().progress.Keys);
        Assert.Equal(seasonEnd, player.Ask(() => SeasonPass.InstanceReadonly.EndTime));
        Assert.Equal(raceEnd, player.Ask(() => RaceSteps.Progress.EndTime));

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

        var loaded = await GamePlayer.Create(MakeOldest(player.Stored, nameof(PlayerCity)));

        Assert.Equal([GlobalConfigs.Instance.tales.labStory!], loaded.Server<Tales>().completed);
    }

    /// <summary>In older builds, this quest asked for new inhabitants. Now it asks for upgraded homes, and counts those that the player already has.</summary>
    [Fact]
    public async Task QuestWithAChangedTaskCountsExistingBuildings()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.BuildTown { level = 21 });
        QuestBaseData town = GameData.All<MainGoalData>().Single(), homes = ContentFiles.Get<StoryQuestData>("fullHouse");
        await player.Play(new BeginQuests { quests = [town, homes] });
        var (townId, homesId) = player.Ask(() => (Quests.InstanceReadonly.Find(town)!.questId, Quests.InstanceReadonly.Find(homes)!.questId));
        // The task of the first quest is the one that the second quest had in older builds.
        byte[] old = StoredProfile.Edit(
            player.Stored, quests => quests["progress"][$"{(int)homesId}"]["steps"] = quests["progress"][$"{(int)townId}"]["steps"], nameof(Quests));

        player = await GamePlayer.Create(old);
        Assert.Equal(7, player.Ask(() => Quests.InstanceReadonly.Find(homes)!.GetTargetValue()));
        Assert.Equal(6, player.Ask(() => Quests.InstanceReadonly.Find(homes)!.GetProgress()));
        var lastHome = ContentFiles.Get<CityBuildingInstanceData>("farmHouse").sceneId;
        await player.Play(new TestRequests.SetCityLevel { sceneId = lastHome, level = 2 });
        await player.Play(new Quests.CompleteQuest { questId = homesId });
    }

    /// <summary>Marks the documents of some modules as those of the first build, which stored no version.</summary>
    static byte[] MakeOldest(byte[] stored, params string[] modules) => StoredProfile.Edit(stored, document => document.Remove("v"), modules);

    /// <summary>Returns the members that are null in a loaded module, but not in a new one.</summary>
    static IEnumerable<string> FindMissingMembers(Type type, Module loaded)
    {
        object created = Activator.CreateInstance(type)!;
        return from member in type.GetProperties()
               where member.SetMethod != null && member.GetIndexParameters().Length == 0
               where member.GetValue(created) != null && member.GetValue(loaded) == null
               select $"{type.Name}.{member.Name}";
    }

    /// <summary>Returns the names of all buildings that stand on a road, on closed land or on another building.</summary>
    static List<string> FindMisplacedBuildings(GamePlayer player) => player.Ask(() =>
    {
        var scene = GlobalConfigs.Instance.homeScene;
        var openLand = Expansions.InstanceReadonly.UnlockedExpansions.SelectMany(area => scene.expansions[(int)area].rect.Cells);
        var free = openLand.Except(scene.roads).ToHashSet();
        return PlayerMap.InstanceReadonly.objects.Values.Where(entity => !GetCells(entity).All(free.Remove)).Select(entity => entity.data!.name).ToList();
    });

    static IEnumerable<Vector2Int> GetCells(PlayerEntity entity) =>
        from x in Enumerable.Range((int)entity.x, (int)entity.data!.sizeX)
        from y in Enumerable.Range((int)entity.y, (int)entity.data!.sizeY)
        select new Vector2Int(x, y);

    /// <summary>Starts quests even if the player doesn't meet their requirements.</summary>
    sealed class BeginQuests : Module<Quests>.Request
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
}
