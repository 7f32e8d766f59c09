using Corvane.Kit;
using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>A factory in the list of the academy: its level, the effects of its upgrades, and the price of the next one.</summary>
public sealed class UpgradesCenterItemView : UIComponent, IDataView<UpgradesCenterItemViewData>
{
    public const float Width = 770, Height = 250;

    static readonly Lkey Upgrade = "Upgrade";
    static readonly Lkey Show = "Show";
    static readonly Lkey ToTheShop = "To the shop";
    static readonly Lkey Build = "Build it first";
    static readonly Lkey UpgradePrice = "Upgrade:";
    static readonly Lkey NothingLearned = "It has learned nothing yet";
    static readonly Lkey AllLearned = "It knows everything";

    readonly UIPrefabView _view = new();
    readonly Label _level = Lettering.Outlined("", 30),
        _caption = Lettering.Plain("", 34),
        _hint = Lettering.Plain("", 26, Palette.Mocha),
        _costName = Lettering.Plain("", 26, Palette.Mocha).Localized(UpgradePrice),
        _ready = Lettering.Plain("", 26, Tone.Leaf.Ink).Localized(AllLearned);
    readonly Image _star = Icons.Image("exp", 92);
    readonly SimpleList _upgrades = new() { prefab = () => new UpgradesCenterUpgradeView(), With = [new Row { Gap = 12, Stretches = true }] };
    readonly SimpleList _cost = new() { prefab = () => new NeedItemStackLite(56), With = [new Row { Gap = 18, Align = new(0, .5f) }] };
    readonly Panel _price = new() { With = [new Row { Gap = 18, Align = new(0, .5f) }] };
    UpgradesCenterItemViewData _data = null!;

    public UpgradesCenterItemView()
    {
        UpgradeButton = new BlockButton(Tone.Leaf)
        {
            FontSize = 32,
            IgnoresDoubleClicks = true,
            Clicked = () => Object.GetAbove<UpgradesCenterScreen>()!.Upgrade(_data.Entity!).Forget()
        }.Localized(Upgrade);
        ShowButton = new BlockButton(Tone.Sky, radius: 20) { FontSize = 28, Clicked = () => ShowEntityTutorial.Start(_data.BuildingData).Forget() };
        _level.Rect.Position = new(0, -3);
        _star.Add(_level);
        foreach (var text in (Label[])[_hint, _ready])
            (text.Align, text.Wraps) = (new(0, .5f), true);
        (_caption.Align, _caption.Wraps, _caption.LineSpacing, _caption.MinFontSize) = (new(0, .5f), true, 1, 25);
        _price.Add(_costName, _cost);
        Rect.Size = new(Width, Height);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 30, 8), TakesPointers = false }];
        this.Add(
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xDDEDB8), 100), TakesPointers = false }.Around(122, 122, 200, 200),
            _view.Around(122, 116, 220, 220),
            _star.Around(44, 46),
            _caption.At(244, 10, 336, 60),
            _upgrades.At(244, 80, 500, 70),
            _hint.At(244, 64, 500, 70),
            _price.At(244, 158, 250, 64),
            _ready.At(244, 158, 500, 64),
            ShowButton.At(590, 16, 160, 60),
            UpgradeButton.At(510, 150, 240, 80));
    }

    /// <summary>The button that leads to the factory, or to the shop if the player doesn't have it.</summary>
    public BlockButton ShowButton { get; }

    public BlockButton UpgradeButton { get; }

    public ProductionBuildingData BuildingData => _data.BuildingData;

    public void SetData(UpgradesCenterItemViewData data)
    {
        _data = data;
        _view.Set(data.BuildingData.view);
        _caption.Localized(data.BuildingData.caption);
        UpgradeButton.Interactable = data.Requirement.Satisfied();
        UpdateData();
    }

    /// <summary>Updates the element, because the factory may have been upgraded.</summary>
    public void UpdateData()
    {
        bool isLocked = _data.Locked, isReady = !isLocked && _data.MaxLevel, isOpen = !isLocked && !isReady;
        _level.Text = $"{_data.Level}";
        _upgrades.SetData(isLocked ? null : _data.GetUpgradesData());
        _cost.SetData(_data.Cost);
        _costName.Object.Active = isLocked && _data.Cost != null;
        // A locked factory has no button that would need the space beside the price.
        _price.Rect.Size = _price.Rect.Size with { X = isLocked ? 500 : 250 };
        _hint.Localized(isLocked ? Build : NothingLearned);
        ShowButton.Localized(_data.Entity == null ? ToTheShop : Show);
        _star.Object.Active = !isLocked;
        _hint.Object.Active = isLocked || _upgrades.itemsCount == 0;
        _ready.Object.Active = isReady;
        UpgradeButton.Object.Active = isOpen;
    }
}
