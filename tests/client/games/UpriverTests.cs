using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that play the expedition upriver.</summary>
public abstract class UpriverTests : GameTests
{
    // The ids of quests and their tasks, from content/expedition.json. A task is named after what the player clears, builds, finds or makes.
    private protected const FileId
        CampQuest = (FileId)10, Grass = (FileId)11, Tent = (FileId)12,
        DriftwoodQuest = (FileId)20, Driftwood = (FileId)21, Reeds = (FileId)22,
        LampQuest = (FileId)30, LampFound = (FileId)31, LampRepaired = (FileId)32,
        LunchQuest = (FileId)40, LunchTable = (FileId)41, Lunches = (FileId)42, TwoLunches = (FileId)43,
        BridgeQuest = (FileId)50, Bridge = (FileId)51,
        MapQuest = (FileId)210, OddThings = (FileId)211;

    // The ids of later tasks. Each of them gives an item that other tasks need.
    private protected const FileId
        Rope = (FileId)61, ButterLamps = (FileId)72, Slate = (FileId)101, Resin = (FileId)131, RiverGlass = (FileId)161, Lenses = (FileId)172;

    protected UpriverTests() { }

    private protected UpriverTests(StartedGame game) : base(game) { }

    private protected static ExpeditionData Upriver => GameData.All<ExpeditionData>().Single(data => data.name == "upriver");

    private protected static ExpeditionUIRoot Hud => MainScreen.Instance!.Object.GetBelow<ExpeditionUIRoot>()!;
    private protected static ExpeditionAvatar Avatar => ExpeditionAvatar.Get()!;

    /// <summary>The obstacles that are neither cleared nor under clouds. The one nearest to the avatar comes first.</summary>
    private protected static IEnumerable<ExpeditionObstacleBehaviour> NearestObstacles =>
        ExpeditionPlayerMap.Get()!.Entities.OfType<ExpeditionObstacleBehaviour>()
            .Where(obstacle => obstacle is { Spawned: true, IsDiscovered: true })
            .OrderBy(obstacle => Vector3.Distance(obstacle.Object.WorldPosition, Avatar.AvatarPosition));

    /// <summary>Three obstacles that are enough for the task <see cref="Grass"/>. The avatar can reach the last one first.</summary>
    private protected static ExpeditionObstacleBehaviour[] FirstGrass =>
        [.. ((ENodeClearObstacle)Upriver[Grass]!).obstacles[..3].Select(grass => (ExpeditionObstacleBehaviour)Find(grass))];

    private protected static ExpeditionEntityBehaviour Find(SceneIdRef thing) => ExpeditionPlayerMap.Get()!.GetEntity(thing)!;

    private protected static NodeState GetState(FileId node) => Expeditions.InstanceReadonly.GetNodeState(Upriver[node]);

    /// <summary>Returns how many coins a quest gives.</summary>
    private protected static int GetCoins(FileId quest) =>
        ((ENodeQuest)Upriver[quest]!).rewards.Single(reward => reward.IsCurrency(CurrencyType.Money)).amount;

    /// <summary>Restarts the game at the expedition's level, and clicks the button that leads there. The first time, a scenario starts.</summary>
    private protected void GoUpriver()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = Upriver.level);
        App.Click(App.Center(MainScreen.Instance!.Object.GetBelow<JourneyButton>()!.Target.Rect));
        App.Until(() => WorldController.Instance is { CurrentScene: ExpeditionScene });
    }

    /// <summary>Goes upriver for the first time, and skips the scenario. The <see cref="CampQuest"/> is then in progress.</summary>
    private protected void StartExpedition()
    {
        GoUpriver();
        Game.SkipScene();
    }

    private protected void Clear(ExpeditionObstacleBehaviour obstacle) => App.Await(obstacle.Clear());

    /// <summary>Completes tasks or quests without playing them.</summary>
    private protected void Complete(params FileId[] nodes) => App.Await(new CompleteNodes { nodes = nodes }.WaitForServerApprove());

    /// <summary>Waits for the rewards of a quest, checks that its coins are among them, and collects them.</summary>
    private protected void CollectRewards(FileId quest)
    {
        App.Until(() => Top is AwardsScreen { Locked: false }, 10);
        App.Advance(.5f);
        Assert.Contains(Top.Object.AllBelow<AwardCard>().ToArray(), card => card.Data.IsCurrency(CurrencyType.Money) && card.Data.amount == GetCoins(quest));
        App.Click(((AwardsScreen)Top).CollectButton.Rect);
        App.Until(() => Top is MainScreen);
    }

    /// <summary>Completes nodes of the expedition, which are quests or tasks.</summary>
    private protected sealed class CompleteNodes : Module<Expeditions>.Request
    {
        public FileId[] nodes = [];

        /// <summary>A node whose progress becomes 1, so that the player has one of its items. <see cref="FileId.None"/> stands for no node.</summary>
        public FileId begun = FileId.None;

        protected override void Process(Expeditions expeditions)
        {
            if (!expeditions.TryGetExpeditionProgress(Upriver, out var run))
                throw new InvalidOperationException("The expedition hasn't begun.");
            foreach (var node in nodes)
                run.completed[node] = true;
            if (begun != FileId.None)
                expeditions.GetOrCreateRecord(Upriver[begun]!).progress = 1;
        }
    }
}
