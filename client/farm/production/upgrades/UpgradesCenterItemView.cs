using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>A factory in the list of the academy: its level, the effects of its upgrades, and the price of the next one.</summary>
/// <remarks>A factory is locked (<see cref="UpgradesCenterItemViewData.Locked"/>), can be upgraded, or is complete because it has its highest level.</remarks>
public sealed class UpgradesCenterItemView : UIComponent, IDataView<UpgradesCenterItemViewData>
{
    public static readonly Vector2 Size = new(770, 250);

    static readonly Lkey Upgrade = "Upgrade";
    static readonly Lkey Show = "Show";
    static readonly Lkey ToTheShop = "To the shop";
    static readonly Lkey Build = "Build it first";
    static readonly Lkey UpgradePrice = "Upgrade:";
    static readonly Lkey NothingLearned = "It has learned nothing yet";
    static readonly Lkey AllLearned = "It knows everything";

    /// <summary>The width of the texts, in UI units. The upgrade button covers the right half of the lowest one.</summary>
    const float TextWidth = 500;

    readonly UIPrefabView _view = new();
    readonly Label _level = Lettering.Outlined("", 30), _caption = Lettering.Plain("", 34).LeftAligned(smallest: 25, spacing: 1);
    readonly Image _star = Icons.Image("exp", 92);
    readonly SimpleList _upgrades = new() { prefab = () => new UpgradesCenterUpgradeView(), With = [new Row { Gap = 12, Stretches = true }] };

    /// <summary>Replaces the list of upgrades if it is empty.</summary>
    readonly Label _noUpgrades = Lettering.Plain("", 26, Palette.Mocha).LeftAligned(smallest: 26);

    readonly Label _priceCaption = Lettering.Plain("", 26, Palette.Mocha).Localized(UpgradePrice);
    readonly SimpleList _price = new() { prefab = () => new NeedItemStackLite(56), With = [new Row { Gap = 18, Align = new(0, .5f) }] };

    readonly Row _priceRow;

    /// <summary>Replaces the price if the factory is complete.</summary>
    readonly Label _allLearned = Lettering.Plain("", 26, Tone.Leaf.Ink).LeftAligned(smallest: 26).Localized(AllLearned);

    UpgradesCenterItemViewData _data = null!;

    public UpgradesCenterItemView()
    {
        UpgradeButton = new BlockButton(Tone.Leaf)
        {
            FontSize = 32,
            IgnoresDoubleClicks = true,
            Clicked = () => Object.GetAbove<UpgradesCenterScreen>()!.Upgrade(_data.Entity!).Forget()
        }.Localized(Upgrade);
        ShowButton = new BlockButton(Tone.Sky, radius: 20) { FontSize = 28, Clicked = ShowFactory };
        _star.Add(_level.On(Anchor.Center, y: -3));
        _priceRow = new() { Gap = 18, Align = new(0, .5f), Children = [_priceCaption, _price] };
        var texts = new Column
        {
            Gap = 9,
            Children =
            [
                _caption.Sized(336, 60),
                new Panel { Children = [_upgrades.In(Anchor.Fill), _noUpgrades.In(Anchor.Fill, new(0, -15, 0, 15))] }.Sized(TextWidth, 70),
                new Panel { Children = [_priceRow, _allLearned.In(Anchor.Fill)] }.Sized(TextWidth, 64)
            ]
        };
        Rect.Size = Size;
        With = [new BlockShape(Palette.Card, 30, 8).Drawn()];
        Children =
        [
            new PlateShape(Color.Hex(0xDDEDB8), 100).Drawn().Sized(200, 200).In(Anchor.TopLeft, 22),
            _view.Sized(220, 220).In(Anchor.TopLeft, new(12, 6, 0, 0)),
            _star.On(Anchor.TopLeft, 44, 46),
            texts.In(Anchor.TopLeft, new(244, 10, 0, 0)),
            ShowButton.Sized(160, 60).In(Anchor.TopRight, new(0, 16, 20, 0)),
            UpgradeButton.Sized(240, 80).In(Anchor.BottomRight, 20)
        ];
    }

    public BlockButton ShowButton { get; }

    public BlockButton UpgradeButton { get; }

    public ProductionBuildingData BuildingData => _data.BuildingData;

    public void SetData(UpgradesCenterItemViewData data)
    {
        _data = data;
        _view.Set(data.BuildingData.view);
        _caption.Localized(data.BuildingData.caption);
        ShowButton.Localized(data.Entity == null ? ToTheShop : Show);
        // An upgrade doesn't change this requirement, which is a level of the player.
        UpgradeButton.Interactable = data.Requirement.Satisfied();
        UpdateData();
    }

    /// <summary>Updates the element, because the factory may have been upgraded.</summary>
    public void UpdateData()
    {
        ShowUpgrades();
        ShowPrice();
    }

    /// <summary>Shows the level of the factory and the effects of its upgrades. A locked factory has neither.</summary>
    void ShowUpgrades()
    {
        bool isLocked = _data.Locked;
        _star.Object.Active = !isLocked;
        _level.Text = $"{_data.Level}";
        _upgrades.SetData(isLocked ? null : _data.GetUpgradesData());
        _noUpgrades.Object.Active = _upgrades.itemsCount == 0;
        _noUpgrades.Localized(isLocked ? Build : NothingLearned);
    }

    /// <summary>Shows the price of the next upgrade, and the button that buys it. If the factory is locked, the price has a caption instead.</summary>
    void ShowPrice()
    {
        bool isLocked = _data.Locked;
        _price.SetData(_data.Cost);
        _priceRow.In(Anchor.Fill, new(0, 0, isLocked ? 0 : TextWidth / 2, 0));
        _priceCaption.Object.Active = isLocked && _data.Cost != null;
        UpgradeButton.Object.Active = !isLocked && !_data.MaxLevel;
        _allLearned.Object.Active = !isLocked && _data.MaxLevel;
    }

    /// <summary>Takes the player to the factory, or to the shop if the player doesn't have it.</summary>
    void ShowFactory() => ShowEntityTutorial.Start(_data.BuildingData).Forget();
}
