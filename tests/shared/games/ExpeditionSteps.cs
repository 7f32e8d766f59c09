using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>Takes players to an expedition, and to the situation with which a test begins.</summary>
static class ExpeditionSteps
{
    /// <summary>The expedition of the story.</summary>
    public static readonly ExpeditionData Upriver = ContentFiles.Get<ExpeditionData>("upriver");

    /// <summary>Creates a player who has just started <see cref="Upriver"/>.</summary>
    public static async Task<GamePlayer> SetOff()
    {
        var player = await GamePlayer.Create();
        await player.Play(new TestRequests.SetLevel { level = 16 });
        await player.Play(new Expeditions.StartExpedition { id = Upriver });
        return player;
    }

    /// <summary>Takes the player to the map of a running expedition.</summary>
    public static async Task<ExpeditionSceneData> EnterMap(GamePlayer player, ExpeditionData expedition)
    {
        var access = expedition.AllSceneNodes.First();
        await player.Play(new ExpeditionScenes.Warp { access = access });
        return access.scene!;
    }

    /// <summary>Takes the player to the first obstacle of a kind, even if it is still out of reach.</summary>
    /// <returns>The request that clears the obstacle.</returns>
    public static async Task<ExpeditionScenes.ClearObstacle> GoToObstacle(GamePlayer player, ExpeditionSceneData map, string obstacle)
    {
        var id = FindObstacles(map, obstacle)[0];
        var position = ExpeditionSceneData.GetPosition(id);
        await player.Play(new Teleport { scene = map, position = position });
        return new() { scene = map, sceneId = id, obstacle = ContentFiles.Get<ExpeditionObstacleData>(obstacle), position = position };
    }

    /// <summary>Returns the ids of all obstacles of a kind.</summary>
    public static SceneId[] FindObstacles(ExpeditionSceneData map, string obstacle) => map.places.Single(kind => kind.entity.name == obstacle).ids;

    /// <summary>Marks goals of a running expedition as completed.</summary>
    public sealed class CompleteGoals : Module<Expeditions>.Request
    {
        public ExpeditionNode[] goals = [];

        protected override void Process(Expeditions expeditions)
        {
            foreach (var goal in goals)
                expeditions.progress[goal.owner]!.completed[goal.fileId] = true;
        }
    }

    /// <summary>Clears obstacles of one kind without their costs.</summary>
    public sealed class ClearObstacles : Module<ExpeditionScenes>.Request
    {
        public ExpeditionSceneData? map;
        public string obstacle = "";
        public SceneId[] ids = [];

        protected override void Process(ExpeditionScenes scenes)
        {
            foreach (var id in ids)
                scenes.progress[map!]!.Clear(id, ContentFiles.Get<ExpeditionObstacleData>(obstacle), ExpeditionSceneData.GetPosition(id));
        }
    }

    /// <summary>Moves the avatar to a position that the player may not reach yet.</summary>
    sealed class Teleport : Module<ExpeditionScenes>.Request
    {
        public ExpeditionSceneData? scene;
        public Vector2Int position;

        protected override void Process(ExpeditionScenes scenes) => scenes.progress[scene!]!.MoveTo(position);
    }
}
