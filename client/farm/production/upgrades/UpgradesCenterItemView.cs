using Corvane.Farm;
using Corvane.Tutorials;

namespace Corvane.Gui.Farm;

/// <summary>A factory in the list of the academy: its level, the effects of its upgrades, and the price of the next one.</summary>
/// <remarks>The factory is locked (not built, or its land is closed), can be upgraded, or is complete, because it has its highest level.</remarks>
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

    /// <summary>The size of the factory's picture, and its distance from the card's edges and from the texts, in UI units.</summary>
    const float PictureSize = 200, PictureMargin = 22;

    /// <summary>The width of the texts, in UI units. The upgrade button covers the right half of the lowest one.</summary>
    const float TextWidth = 500;

    readonly UIPrefabView _view = new();
    readonly Label _level = Lettering.Outlined("", 30), _caption = Lettering.Plain("", 34).LeftAligned(smallest: 25, spacing: 1);
    readonly Image _star = Icons.Image("exp", 92);
    readonly Panel _upgradesLine = new(), _priceLine = new();

    UpgradesCenterItemViewData _data = null!;

    /// <param name="upgrade">Called with the factory when the player clicks <see cref="UpgradeButton"/>.</param>
    public UpgradesCenterItemView(Action<FactoryEntityBehaviour> upgrade)
    {
        UpgradeButton.Clicked = () => upgrade(_data.Entity!);
        ShowButton.Clicked = () => ShowEntityTutorial.Start(_data.BuildingData).Forget();
        var texts = new Column { Gap = 9, Children = [_caption.Sized(336, 60), _upgradesLine.Sized(TextWidth, 70), _priceLine.Sized(TextWidth, 64)] };
        Rect.Size = Size;
        With = [new BlockShape(Palette.Card, 30, 8).Drawn()];
        Children =
        [
            CreatePicture().Sized(PictureSize, PictureSize).In(Anchor.TopLeft, PictureMargin),
            texts.In(Anchor.TopLeft, new(PictureMargin + PictureSize + PictureMargin, 10, 0, 0)),
            ShowButton.Sized(160, 60).In(Anchor.TopRight, new(0, 16, 20, 0)),
            UpgradeButton.Sized(240, 80).In(Anchor.BottomRight, 20)
        ];
    }

    /// <summary>The button that takes the player to the factory, or to the shop if the player doesn't have it.</summary>
    public BlockButton ShowButton { get; } = new(Tone.Sky, radius: 20) { FontSize = 28 };

    /// <summary>The button that opens the screen with the factory's upgrades. Only visible if the factory can be upgraded.</summary>
    public BlockButton UpgradeButton { get; } = new BlockButton(Tone.Leaf) { FontSize = 32, IgnoresDoubleClicks = true }.Localized(Upgrade);

    public ProductionBuildingData BuildingData => _data.BuildingData;

    public void SetData(UpgradesCenterItemViewData data)
    {
        _data = data;
        // None of this changes when the player upgrades the factory. The requirement is a level of the player.
        _view.Set(data.BuildingData.view);
        _caption.Localized(data.BuildingData.caption);
        ShowButton.Localized(data.Entity == null ? ToTheShop : Show);
        UpgradeButton.Interactable = data.Requirement.Satisfied();
        UpdateData();
    }

    /// <summary>Updates everything that an upgrade of the factory changes.</summary>
    public void UpdateData()
    {
        bool isLocked = _data.Locked, isComplete = !isLocked && _data.MaxLevel;
        _level.Text = $"{_data.Level}";
        _star.Object.Active = !isLocked;
        UpgradeButton.Object.Active = !isLocked && !isComplete;
        _upgradesLine.Refill(isLocked ? CreateNote(Build) : CreateUpgrades());
        _priceLine.Refill(isComplete ? CreateText(AllLearned, Tone.Leaf.Ink).In(Anchor.Fill) : CreatePrice());
    }

    Panel CreatePicture()
    {
        var disc = new PlateShape(Color.Hex(0xDDEDB8), PictureSize / 2).Drawn();
        _star.Add(_level.On(Anchor.Center, y: -3));
        return new() { Children = [disc.In(Anchor.Fill), _view.Sized(220, 220).On(Anchor.Center, y: 6), _star.On(Anchor.TopLeft, 22, 24)] };
    }

    /// <summary>Creates the effects of the upgrades that the player has bought, or a note if there are none.</summary>
    UIComponent CreateUpgrades()
    {
        (RecipesUpgradeData, int)[] upgrades = [.. _data.GetUpgradesData()];
        if (upgrades.Length == 0)
            return CreateNote(NothingLearned);
        var row = new Row { Gap = 12, Stretches = true };
        foreach (var upgrade in upgrades)
            row.Object.AddChild(new UpgradesCenterUpgradeView()).SetData(upgrade);
        return row.In(Anchor.Fill);
    }

    /// <summary>Creates the price of the next upgrade. If the factory is locked, a caption explains it instead of the upgrade button.</summary>
    Row CreatePrice()
    {
        var row = new Row { Gap = 18, Align = new(0, .5f) };
        if (_data is { Locked: true, Cost: not null })
            row.Add(Lettering.Plain("", 26, Palette.Mocha).Localized(UpgradePrice));
        foreach (var stack in _data.Cost ?? [])
            row.Object.AddChild(new NeedItemStackLite(56)).SetData(stack);
        return row.In(Anchor.Fill, new(0, 0, _data.Locked ? 0 : TextWidth / 2, 0));
    }

    /// <summary>Creates a text in place of the upgrades. It is a little higher than they would be, so that it is closer to the factory's name.</summary>
    static Label CreateNote(Lkey text) => CreateText(text, Palette.Mocha).In(Anchor.Fill, new(0, -15, 0, 15));

    static Label CreateText(Lkey text, Color color) => Lettering.Plain("", 26, color).LeftAligned(smallest: 26).Localized(text);
}
