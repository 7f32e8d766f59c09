/*
 * Supplies the tools for a pen, while the base class handles choosing, dragging and sweeping.
 * Collecting and feeding can be offered together, since each depends on its own condition of the
 * host.
 */
namespace Corvane.Gui;

/// <summary>Feed for hungry animals, and what the others have ready.</summary>
public sealed class AnimalsScreen : ProductionScreen, IScreenSetup<AnimalsEntityBehaviour>
{
    public override bool Releasable => false;

    public override ScreenType screenType => ScreenType.Animals;

    public Task Setup(AnimalsEntityBehaviour pen) => Setup(pen, pen.Data.caption);

    protected override IEnumerable<IFarmProductionTool> GetTools()
    {
        var host = (RecipeHostAnimals)Entity.Host!;
        // Comes before the feed, so the default choice, the first unlocked tool, is collecting
        // whenever something is ready.
        if (host.Finished)
        {
            var good = host.AllReadyItems.First();
            yield return new CollectItemProductionTool(good.GetIcon(), good.item!.caption);
        }
        if (host.CanStart)
            foreach (var recipe in host.data.elements)
                yield return new PushItemProductionTool(recipe);
    }

    /// <summary>Who has given milk wants to eat.</summary>
    protected override bool OffersNextStep => true;
}
