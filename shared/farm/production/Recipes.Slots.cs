namespace Corvane.Modules;

// Requests that speed production up and give it more room.
public sealed partial class Recipes
{
    /// <summary>Finishes what grows on a field or a tree.</summary>
    public sealed class SpeedupRecipe : SpeedupRequest
    {
        public SceneId building;

        protected override void Process(Recipes module) => module.GetHost(building).Speedup(cash);
    }

    public sealed class SpeedupRecipes : Request
    {
        /// <summary>The cash offered for each building.</summary>
        public SceneIdCollection<int>? cashById;

        public void Add(SceneId id, int cash) => (cashById ??= new())[id] = cash;

        protected override void Process(Recipes module)
        {
            foreach (var (building, cash) in cashById ?? new())
                module.GetHost(building).Speedup(cash);
        }
    }

    /// <summary>Buys a place in a factory's queue, or for one more animal.</summary>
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
