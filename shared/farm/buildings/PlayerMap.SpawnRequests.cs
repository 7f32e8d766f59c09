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

        /// <summary>The tufts of grass under the object, which are removed. The client finds them, and the server doesn't check their positions.</summary>
        public SceneId[] grass = [];

        /// <summary>The record of the object to place. Fails the request if it names no object that can be placed in this way.</summary>
        protected abstract PlayerEntityData EntityData { get; }

        /// <summary>Whether the player takes the object out of storage, so that it needs no construction.</summary>
        protected abstract bool FromInventory { get; }

        /// <summary>Takes the price from the player. Fails the request if the player can't have the object.</summary>
        /// <returns>True to place the object. False would end the request without an error, which no subclass needs.</returns>
        protected abstract bool InternalProcess();

        protected sealed override void Process(PlayerMap module, EntitySpawnResponse response)
        {
            CheckPosition(x, y);
            if (!InternalProcess())
                return;
            AnalyticsEvent.FarmBuildingLocation(EntityData, transactionData, x, y).ServerTrack();
            response.sceneId = module.Spawn(EntityData, x, y, flip, FromInventory);
            Grass.Instance.RemoveGrass(grass);
        }
    }

    /// <summary>Buys an object in the shop and places it. If it is a building, its construction begins.</summary>
    public sealed class SpawnFromShopRequest : SpawnRequest
    {
        public ShopEntityItemData? itemData;

        protected override PlayerEntityData EntityData => Offer.EntityData!;

        protected override bool FromInventory => false;

        ShopEntityItemData Offer => itemData ?? throw new AssertionException("The request contains no item of the shop");

        protected override bool InternalProcess()
        {
            var requirement = Offer.GetRequirement();
            if (!requirement.Satisfied())
                Fail(requirement!.ToString());
            Inventory.Instance.Spend(Offer.Cost!, new TransactionInfo(TransactionSource.ShopItemBuy, Offer));
            // Buildings can bring points in the town week.
            CoreEventBehaviour.StartBuild.TryDispatch(EntityData);
            return true;
        }
    }

    /// <summary>Places a decoration from the player's storage.</summary>
    public sealed class SpawnFromInventoryRequest : SpawnRequest
    {
        public PlayerEntityData? entityData;

        protected override PlayerEntityData EntityData => Decor;

        protected override bool FromInventory => true;

        DecorData Decor => entityData as DecorData ?? throw new AssertionException("Only the decor can be moved from the inventory");

        protected override bool InternalProcess()
        {
            Inventory.Instance.Spend(ItemStack.FarmDecor(Decor, 1), new TransactionInfo(TransactionSource.FarmDecorFromInventory, transactionData));
            return true;
        }
    }
}
