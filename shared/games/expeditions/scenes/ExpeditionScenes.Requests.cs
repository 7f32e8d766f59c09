namespace Corvane.Modules;

// Requests that take the player to a map, or to another place on it. ExpeditionScenes.ClearObstacle.cs contains the request that clears obstacles.
public sealed partial class ExpeditionScenes
{
    public sealed class MoveAvatar : Request
    {
        public ExpeditionSceneData? scene;
        public Vector2Int position;

        protected override void Process(ExpeditionScenes scenes)
        {
            var map = scenes.GetCurrent(scene);
            if (!map.CanAccess(position, obstacle: null))
                Fail($"Can't access position {position}");
            map.MoveTo(position);
        }
    }

    /// <summary>Takes the player to a map, or back home.</summary>
    public sealed class Warp : Request
    {
        /// <summary>The goal that gives access to the map. Null takes the player home.</summary>
        public ENodeSceneAccess? access;

        protected override void Process(ExpeditionScenes scenes)
        {
            // The way home is always open.
            if (access is not null)
                scenes.Enter(access);
            scenes.scene = access?.scene;
        }
    }

    void Enter(ENodeSceneAccess access)
    {
        if (!access.CanAccessScene())
            RequestBase.Fail("Scene is not accessible", access.ItemId, access.fileId);
        Expeditions.Instance.ForceCompleteNode(access);
        if (progress.ContainsKey(access.scene!))
            return;
        ExpeditionObstacles.Instance.CreateProgress(access.scene!);
        progress[access.scene] = ExpeditionSceneProgress.Create(access);
    }

    /// <summary>Returns the progress on the current map. Requests for other maps are refused.</summary>
    ExpeditionSceneProgress GetCurrent(ExpeditionSceneData? requested)
    {
        if (requested is null || !requested.Equals(scene))
            RequestBase.Fail($"Current scene {scene?.name} != {requested?.name}");
        return progress[requested]!;
    }
}
