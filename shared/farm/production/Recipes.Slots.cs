namespace Corvane.Modules;

// Requests that speed up production and buy slots.
public sealed partial class Recipes
{
    /// <summary>Finishes the recipe of a field or tree for diamonds.</summary>
    /// <remarks>If <c>cash</c> is negative, the request shortens the growth on a field for <see cref="FarmRecipesData.speedupCost"/> instead.</remarks>
    public sealed class SpeedupRecipe : SpeedupRequest
    {
        public SceneId building;

        protected override void Process(Recipes module) => module.GetHost(building).Speedup(cash);
    }

    public sealed class SpeedupRecipes : Request
    {
        /// <summary>The price in diamonds that the player was shown, for each building.</summary>
        public SceneIdCollection<int>? cashById;

        public void Add(SceneId id, int cash) => (cashById ??= new())[id] = cash;

        protected override void Process(Recipes module)
        {
            foreach (var (building, cash) in cashById ?? new())
                module.GetHost(building).Speedup(cash);
        }
    }

    /// <summary>Buys a slot in a factory's queue, or a slot for another animal in a pen.</summary>
    public sealed class UpgradeQueue : Request
    {
        public SceneId building;

        protected override void Process(Recipes module)
        {
            var host = module.GetHost(building);
            host.UpgradeQueue();
            CoreEventBehaviour.TrySimpleDispatch(CoreEventBuilderDayData.EventType.BuyFactorySlot, ItemId.None, 1);
            CoreEventBehaviour.BuyAnimal.TryDispatch(host.data.ItemSource);
        }
    }
}
