using Corvane.Farm;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Farm;

/// <summary>The screen of the academy, where the player upgrades factories.</summary>
public sealed class UpgradesCenterScreen : StallScreen, IScreenSetup, IScreenSetup<UpgradesCenterItemViewData[]>
{
    static readonly Lkey Header = "Academy";

    readonly SimpleList _list = new();
    readonly ScrollView _scrollRect = new() { Vertical = true, With = [new TouchArea()] };

    public UpgradesCenterScreen() : base(Header, StallWindow.Travel)
    {
        _list.Object.Add(new Grid { CellSize = UpgradesCenterItemView.Size, Gap = new(20, 22), Align = new(0, 1), Padding = new(20, 16) });
        _list.prefab = () => new UpgradesCenterItemView(factory => Upgrade(factory).Forget());
        _scrollRect.Content = _list.Rect;
        Content.Add(_scrollRect.In(Anchor.Fill, new(4, 0, 4, 6)));
        Body.Add(Tooltip);
    }

    public MessageTooltip Tooltip { get; } = new();

    public IEnumerable<UpgradesCenterItemView> Factories => _list.Elements<UpgradesCenterItemView>();

    /// <summary>Returns the factories that the player has or could buy now, in the order of the shop.</summary>
    public static IEnumerable<UpgradesCenterItemViewData> GetData()
    {
        if (GameScenePlayerMap.Get() is not { } map)
            yield break;
        foreach (var offer in ShopData.Instance.pages.SelectMany(page => page.availableElements).OfType<ShopEntityItemData>())
        {
            if (offer.EntityData is not ProductionBuildingData { recipes: FactoryRecipesData { upgrades: not null } recipes } building)
                continue;
            var factory = map.GetEntity(building.itemId) as FactoryEntityBehaviour;
            if (factory != null || offer.GetRequirement().Satisfied())
                yield return new(building, recipes, factory);
        }
    }

    public Task Setup() => Setup([.. GetData()]);

    /// <param name="factories">The result of <see cref="GetData"/>. The academy already has it, because it has checked the requirements.</param>
    public Task Setup(UpgradesCenterItemViewData[] factories)
    {
        _list.SetData(factories);
        _scrollRect.Value = new(0, 1);
        return Task.CompletedTask;
    }

    /// <summary>Returns the button that upgrades a factory, or null if the factory isn't listed.</summary>
    public BlockButton? GetUpgradeButton(PlayerEntityData building) =>
        Factories.FirstOrDefault(view => view.BuildingData.itemId == building.itemId)?.UpgradeButton;

    /// <summary>Opens the screen on which the player buys an upgrade for a factory. Completes when that screen has closed.</summary>
    public async Task Upgrade(FactoryEntityBehaviour factory)
    {
        await ScreenController.Screen<UpgradesScreen>().Show(factory).WaitForClose();
        foreach (var view in Factories)
            view.UpdateData();
    }
}
