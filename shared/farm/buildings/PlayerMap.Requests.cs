namespace Corvane.Modules;

// Requests that move, remove and build objects on the farm. Those that place new ones are in PlayerMap.SpawnRequests.cs.
public sealed partial class PlayerMap
{
    /// <summary>Moves or flips an object. The server doesn't check whether the new position is free; the client must do so.</summary>
    public sealed class EditEntityRequest : Request
    {
        public SceneId id;
        public float x;
        public float y;
        public bool flip;
        public SceneId[] grass = [];

        protected override void Process(PlayerMap module)
        {
            var entity = module.objects[id, readOnly: false];
            if (entity == null)
                Fail($"The farm has no object with the id {(int)id}");
            CheckPosition(x, y);
            (entity.x, entity.y) = (x, y);
            entity.d = flip;
            Grass.Instance.RemoveGrass(grass);
        }
    }

    /// <summary>Removes an object that the player has placed in the town. For decorations on the farm, use <see cref="MoveToInventoryRequest"/>.</summary>
    public sealed class DeleteEntityRequest : Request
    {
        public SceneId id;

        protected override void Process(PlayerMap module)
        {
            if (module.objects[id]?.data is not PlayerCityEntityData)
                Fail($"Can't remove entity with id {(int)id}");
            module.TryDeleteEntity(id);
        }
    }

    /// <summary>Moves a decoration from the farm to the player's storage.</summary>
    public sealed class MoveToInventoryRequest : Request
    {
        /// <summary>The shop's entry for the decoration, for analytics. The name is sent to the server, so the spelling mistake must stay.</summary>
        public TransactionData trasactionData;

        /// <summary>The decoration's record, as the client knows it. The server uses its own record, and only checks that this one is a decoration.</summary>
        public PlayerEntityData? entityData;

        public SceneId sceneId;

        protected override void Process(PlayerMap module)
        {
            if (entityData is not DecorData)
                Fail($"Only decors can be moved to inventory: {entityData}");
            var entity = module.objects[sceneId];
            var decor = entity?.data as DecorData;
            if (entity == null || decor == null)
                Fail("Failed to remove object");
            module.TryDeleteEntity(sceneId);
            Inventory.Instance.Award(ItemStack.FarmDecor(decor, 1),
                new TransactionInfo(TransactionSource.FarmDecorMoveToInventory, trasactionData));
            AnalyticsEvent.FarmBuildingReturn(decor, trasactionData, entity.x, entity.y).ServerTrack();
        }
    }

    /// <summary>Finishes a construction step whose time has passed.</summary>
    public sealed class BuildBuildingStepRequest : Request<Inventory.RewardsResponse>
    {
        public SceneId id;

        protected override void Process(PlayerMap module, Inventory.RewardsResponse response)
        {
            var building = module.GetBuildingSite(id);
            building.Build(module.objects.GetPerInstanceData(id));
            CoreEventBehaviour.EndBuild.TryDispatch(building);
        }
    }

    /// <summary>Ends the waiting time of a construction step for diamonds. <see cref="BuildBuildingStepRequest"/> must follow.</summary>
    public sealed class SpeedupBuildingStepRequest : SpeedupRequest
    {
        public SceneId id;

        protected override void Process(PlayerMap module) => module.GetBuildingSite(id).SpeedupBuild(cash);
    }

    /// <summary>Fails the request if the position is outside the land, where the player could never find the object again.</summary>
    static void CheckPosition(float x, float y)
    {
        var land = Scene.fullSize;
        bool isOnLand = x >= land.x && x < land.xMax && y >= land.y && y < land.yMax;
        if (!isOnLand)
            RequestBase.Fail($"The position {x}, {y} is outside the farm");
    }

    /// <summary>Returns an unfinished building. Fails the request if the building is finished or doesn't exist.</summary>
    PlayerBuilding GetBuildingSite(SceneId id)
    {
        var building = objects[id, readOnly: false] as PlayerBuilding;
        if (building is not { IsBuilt: false })
            RequestBase.Fail("Already built");
        return building;
    }
}
