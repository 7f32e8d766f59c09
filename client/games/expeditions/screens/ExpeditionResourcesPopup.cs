using Corvane.Gui.Spending;

namespace Corvane.Gui.Games;

/// <summary>Lists the items that the player still has to find on an expedition. They can't be bought.</summary>
public sealed class ExpeditionResourcesPopup : NeedsPopup, IScreenSetup<ExpeditionResourcesPopup.Data>
{
    static readonly Lkey Header = "Still missing", Desc = "You'll find it on the way. The logbook shows where.";

    Data _data = new([]);

    public ExpeditionResourcesPopup() : base(itemsHaveButtons: false) => SubscribeWhenActive(UpdateData).To<Inventory>();

    public override LocationType? Location => LocationType.Expedition;

    /// <summary>Opens the popup if items are missing. Always returns false, which tells the caller that the player can't pay.</summary>
    public static async Task<bool> Show(Data data)
    {
        if (data.Resources.Any())
            await ScreenController.Screen<ExpeditionResourcesPopup>().Show(data);
        return false;
    }

    public Task Setup(Data data)
    {
        _data = data;
        UpdateData();
        return Task.CompletedTask;
    }

    void UpdateData() => SetContents(Header, Desc, _data.Resources);

    public sealed class Data(IEnumerable<ItemStack> stacks)
    {
        readonly INeedItemResource[] _resources = [.. stacks.Where(stack => stack.exists).Select(stack => new NeedItemWithInventoryResource(stack))];

        /// <summary>The items of which the player doesn't have enough at the moment.</summary>
        public IEnumerable<INeedItemResource> Resources => _resources.Where(resource => resource.Missing > 0);
    }
}
