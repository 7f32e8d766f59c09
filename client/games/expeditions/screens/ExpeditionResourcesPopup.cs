using Corvane.Gui.Spending;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>What a traveller still has to find. None of it is for sale.</summary>
public sealed class ExpeditionResourcesPopup : NeedsPopup, IScreenSetup<ExpeditionResourcesPopup.Data>
{
    static readonly Lkey Header = "Still missing", Desc = "You'll find it on the way. The logbook shows where.";

    Data _data = new([]);

    public ExpeditionResourcesPopup() : base(rowsHaveButtons: false) => SubscribeWhenActive(UpdateData).To<Inventory>();

    public override LocationType? Location => LocationType.Expedition;

    /// <summary>Nothing opens when nothing is missing.</summary>
    /// <returns>Always false: whoever wanted to spend it has to find it first.</returns>
    public static async Task<bool> Show(Data data)
    {
        if (data.Resources.Any())
            await ScreenController.Screen<ExpeditionResourcesPopup>().Show(data);
        return false;
    }

    public Task Setup(Data data)
    {
        _data = data;
        SetTexts(Header, Desc);
        UpdateData();
        return Task.CompletedTask;
    }

    void UpdateData()
    {
        SetRows(_data.Resources);
        FitHeight();
    }

    /// <param name="stacks">What is needed.</param>
    public sealed class Data(IEnumerable<ItemStack> stacks)
    {
        readonly INeedItemResource[] _resources = [.. stacks.Where(stack => stack.exists).Select(stack => new NeedItemWithInventoryResource(stack))];

        /// <summary>Those of which something is missing now.</summary>
        public IEnumerable<INeedItemResource> Resources => _resources.Where(resource => resource.Missing > 0);
    }
}
