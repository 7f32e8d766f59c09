using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

// Collects finished products. The player clicks the card of an animal, or drags the pointer over several cards.
public sealed partial class AnimalsScreen
{
    /// <summary>The tool that sends the requests. It is active while the panel is.</summary>
    AnimalCollectItemProductionTool CollectTool => field ??= new() { RefreshSlotAction = ShowCollected };

    async Task Collect(AnimalUIItemView animal)
    {
        using var busy = Lock();
        bool isCollected = await CollectTool.Apply(Entity, animal.SlotId);
        if (isCollected)
            await CollectTool.FlushRequest();
    }

    protected override void CollectReadyItem(Vector2 point) => CollectPassed(GetPassed<AnimalUIItemView>(point, AnimalUIItemView.Width)).Forget();

    protected override void OnEndGather() => CollectTool.FlushRequest().Forget();

    /// <summary>Collects the products of several animals, until the barn is full. <see cref="OnEndGather"/> sends the request.</summary>
    async Task CollectPassed(AnimalUIItemView[] animals)
    {
        using var busy = Lock();
        foreach (var animal in animals)
        {
            if (!animal.IsFinished || CollectTool.ExistInBatching(Entity, animal.SlotId))
                continue;
            bool isCollected = await CollectTool.Apply(Entity, animal.SlotId);
            if (!isCollected)
                break;
        }
    }

    /// <summary>Shows the animal as hungry and its product flying to the barn. Must be called while the profile still contains the product.</summary>
    void ShowCollected(int slot)
    {
        var view = GetView(slot)!;
        view.SetRecipeState(null);
        DropSystem.Drop(Recipes.InstanceReadonly.GetSlotAwards(Entity.SceneId, slot), view.Rect.ScreenAt(.5f, .5f), this, skipWaiting: true);
    }
}
