using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>A card for something that a new level has opened. While it is held, it tells more.</summary>
public sealed class UnlockedView : UIComponent, IDataView<UnlockedView.Data>, IPointerDown, IPointerUp
{
    public const float Width = 184;

    readonly Image _iconImage = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(132), Position = new(0, 26) } };
    readonly EntityImage _entityImage = new() { scaleHeight = true, Rect = { Size = new(140), Position = new(0, 28) } };
    readonly ShapeImage _ground = new() { TakesPointers = false, Rect = { Size = new(140), Position = new(0, 26) } };
    readonly Badge _badge = new("", Tone.Honey, 20);
    readonly Badge _upgradeBadge = new("", Tone.Sky, 22);
    readonly Label _title = Lettering.Plain("", 25).Centred(.95f);
    Data? _data;

    public UnlockedView()
    {
        _title.MinFontSize = 20;
        _title.Rect.Anchor = Anchor.Bottom;
        _title.Rect.Size = new(Width - 12, 54);
        _title.Rect.Position = new(0, 12);
        foreach (var badge in (Badge[])[_badge, _upgradeBadge])
        {
            badge.Rect.Anchor = Anchor.TopRight;
            badge.Rect.Position = new(10, 12);
        }
        Rect.Size = new(Width, 214);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 24, 7) }];
        Children = [_ground, _iconImage, _entityImage, _title, _badge, _upgradeBadge];
    }

    public enum UnlockType
    {
        New = 0,

        /// <summary>The player may have one more of it.</summary>
        Increase = 1,

        /// <summary>It can grow.</summary>
        Upgrade = 2,
    }

    /// <param name="Type">What is new about it.</param>
    /// <param name="Title">Its name.</param>
    /// <param name="Description">Where to have it.</param>
    /// <param name="Order">The lowest stands first.</param>
    public sealed record Data(UnlockType Type, Lkey Title, Lkey Description, int Order)
    {
        /// <summary>A good. They come last.</summary>
        public Data(UnlockType type, Lkey title, Lkey description, Icon icon) : this(type, title, description, int.MaxValue) => Icon = icon;

        /// <summary>Something that stands in the world, the town's first.</summary>
        public Data(UnlockType type, Lkey title, Lkey description, AssetReferenceGameObject view, bool isCity, int upgradeLevel = 0) : this(type, title, description, isCity ? 0 : 1) =>
            (View, IsCity, UpgradeLevel) = (view, isCity, upgradeLevel);

        public Icon? Icon { get; }

        public AssetReferenceGameObject? View { get; }

        public bool IsCity { get; }

        /// <summary>What it can grow to.</summary>
        public int UpgradeLevel { get; }
    }

    public void SetData(Data data)
    {
        _data = data;
        _title.Localized(data.Title);
        _badge.Object.Active = data.Type != UnlockType.Upgrade;
        _badge.Localized(data.Type == UnlockType.Increase ? GlobalKeys.PlusOne : GlobalKeys.New);
        _upgradeBadge.Object.Active = data.Type == UnlockType.Upgrade;
        _upgradeBadge.Text = $"{data.UpgradeLevel}";
        // Streets below what stands in the town, grass below all else.
        _ground.Shape = new PlateShape(data.IsCity ? Color.Hex(0xF4E6CF) : Color.Hex(0xEFF5D4), 70);
        _iconImage.Show(data.View == null ? data.Icon?.GetSprite() : null);
        if (data.View is { } view)
            _entityImage.Set(view);
        else
            _entityImage.Set((Sprite?)null);
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (_data != null)
            Tooltip.Show(Rect, _data.Title, _data.Description);
    }

    public void OnPointerUp(PointerEvent e) => Tooltip.Close();

    /// <summary>One serves all cards of a screen.</summary>
    UnlockedTooltip Tooltip
    {
        get
        {
            var screen = Object.GetAbove<UIScreen>()!.Object;
            return screen.GetBelow<UnlockedTooltip>(inactive: true) ?? screen.AddChild(new UnlockedTooltip());
        }
    }
}

/// <summary>What something is called and where to have it.</summary>
public sealed class UnlockedTooltip : TooltipBase
{
    readonly Label _title, _description;

    public UnlockedTooltip() : this(Lettering.Plain("", 30), Lettering.Sentence("", 26))
    {
    }

    UnlockedTooltip(Label title, Label description) : base(title, description) => (_title, _description) = (title, description);

    public void Show(UIRect parent, Lkey title, Lkey description)
    {
        _title.Localized(title);
        _description.Localized(description);
        _description.FitWidth(420);
        Show(parent, null);
    }
}
