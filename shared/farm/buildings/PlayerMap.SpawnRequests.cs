namespace Corvane.Modules;

// Requests that place objects on the farm: new ones from the shop, or decorations from the player's storage. A request that isn't allowed throws an
// exception, mostly through Fail. The server then discards all its changes.
public sealed partial class PlayerMap
{
    /// <summary>The response to a request that places an object.</summary>
    public sealed class EntitySpawnResponse : Response
    {
        /// <summary>The id of the new object.</summary>
        public SceneId sceneId;

        /// <summary>Not used: always null.</summary>
        public PlayerEntityData? data;
    }

    /// <summary>Pays for an object and places it on the farm. Subclasses define where the object comes from.</summary>
    public abstract class SpawnRequest : Request<EntitySpawnResponse>
    {
        /// <summary>The record from which the object comes, such as an offer in the shop. For analytics.</summary>
        public TransactionData transactionData;

        /// <summary>The horizontal position, in cells.</summary>
        public float x;

        /// <summary>The vertical position, in cells.</summary>
        public float y;

        public bool flip;

        /// <summary>The tufts of grass under the object, to remove. The player gets nothing for them, so the server doesn't check their positions.</summary>
        public SceneId[] grass = [];

        /// <summary>The record of the object to place. Valid after <see cref="InternalProcess"/>, which checks the request.</summary>
        protected abstract PlayerEntityData EntityData { get; }

        /// <summary>Whether the player takes the object out of storage, so that it needs no construction.</summary>
        protected abstract bool FromInventory { get; }

        /// <summary>Checks whether the player can have the object, and takes its price. Fails the request if that isn't possible.</summary>
        /// <returns>Always true. False would end the request without placing the object.</returns>
        protected abstract bool InternalProcess();

        protected sealed override void Process(PlayerMap module, EntitySpawnResponse response)
        {
            CheckPosition(x, y);
            if (!InternalProcess())
                return;
            AnalyticsEvent.FarmBuildingLocation(EntityData, transactionData, x, y).ServerTrack();
            response.sceneId = module.Spawn(EntityData, x, y, flip, spawnBuilt: FromInventory);
            Grass.Instance.RemoveGrass(grass);
        }
    }

    /// <summary>Buys an object in the shop and places it. If it is a building, its construction begins.</summary>
    public sealed class SpawnFromShopRequest : SpawnRequest
    {
        public ShopEntityItemData? itemData;

        protected override PlayerEntityData EntityData => itemData!.EntityData!;

        protected override bool FromInventory => false;

        protected override bool InternalProcess()
        {
            if (itemData == null)
                Fail("The request contains no item of the shop");
            if (itemData.GetRequirement() is { } missing)
                Fail(missing.ToString());
            Inventory.Instance.Spend(itemData.Cost, new TransactionInfo(TransactionSource.ShopItemBuy, itemData));
            // Buildings can bring points in the town week.
            CoreEventBehaviour.StartBuild.TryDispatch(EntityData);
            return true;
        }
    }

    /// <summary>Places a decoration from the player's storage.</summary>
    public sealed class SpawnFromInventoryRequest : SpawnRequest
    {
        public PlayerEntityData? entityData;

        protected override PlayerEntityData EntityData => entityData!;

        protected override bool FromInventory => true;

        protected override bool InternalProcess()
        {
            var decor = entityData as DecorData;
            if (decor == null)
                Fail("Only the decor can be moved from the inventory");
            Inventory.Instance.Spend(ItemStack.FarmDecor(decor, 1), new TransactionInfo(TransactionSource.FarmDecorFromInventory, transactionData));
            return true;
        }
    }
}
