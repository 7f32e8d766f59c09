namespace Corvane.Gui.Shell;

/// <summary>A card of the level-up screen for something that the new level unlocks. While the card is pressed, a tooltip describes it.</summary>
public sealed class UnlockedView : UIComponent, IDataView<UnlockedView.Data>, IPointerDown, IPointerUp
{
    public const float Width = 184, Height = 214;

    /// <summary>The colours behind the picture: that of streets for the town, and that of grass for everything else.</summary>
    static readonly Color TownGround = Color.Hex(0xF4E6CF), FarmGround = Color.Hex(0xEFF5D4);

    readonly ShapeImage _ground = new() { TakesPointers = false };

    // Only one of the pictures is visible: an icon, or an object of the world.
    readonly Image _iconImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly EntityImage _entityImage = new() { scaleHeight = true };

    // Only one of the badges is visible: that of upgrades shows a level, the other one "New" or "+1".
    readonly Badge _badge = new("", Tone.Honey, 20), _upgradeBadge = new("", Tone.Sky, 22);
    readonly Label _title = Lettering.Plain("", 25).Centred(.95f, smallest: 20);
    readonly UnlockedTooltip _tooltip;
    Data? _data;

    /// <param name="tooltip">The tooltip that all cards of the screen share.</param>
    public UnlockedView(UnlockedTooltip tooltip)
    {
        _tooltip = tooltip;
        Rect.Size = new(Width, Height);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 24, 7) }];
        var badgeMargins = new Edges(0, -12, -10, 0);
        Children =
        [
            _ground.Sized(140, 140).On(Anchor.Center, y: 26),
            _iconImage.Sized(132, 132).On(Anchor.Center, y: 26),
            _entityImage.Sized(140, 140).On(Anchor.Center, y: 28),
            _title.Sized(Width - 12, 54).In(Anchor.Bottom, new(0, 0, 0, 12)),
            _badge.In(Anchor.TopRight, badgeMargins),
            _upgradeBadge.In(Anchor.TopRight, badgeMargins)
        ];
    }

    public enum UnlockType
    {
        New = 0,

        /// <summary>The player can build or buy one more of the object.</summary>
        Increase = 1,

        Upgrade = 2,
    }

    /// <summary>Describes something that a new level unlocks. The constructors below add its picture: an icon or an object of the world.</summary>
    /// <param name="Order">The position among the cards. The one with the lowest number comes first.</param>
    public sealed record Data(UnlockType Type, Lkey Title, Lkey Description, int Order)
    {
        const int TownOrder = 0, FarmOrder = 1, ItemOrder = int.MaxValue;

        public Data(UnlockType type, Lkey title, Lkey description, Icon icon) : this(type, title, description, ItemOrder) => Icon = icon;

        /// <param name="view">An object in the town or on the farm.</param>
        /// <param name="upgradeLevel">The level to which the player can upgrade the building. Only used for <see cref="UnlockType.Upgrade"/>.</param>
        public Data(UnlockType type, Lkey title, Lkey description, AssetReferenceGameObject view, bool isCity, int upgradeLevel = 0)
            : this(type, title, description, isCity ? TownOrder : FarmOrder) => (View, IsCity, UpgradeLevel) = (view, isCity, upgradeLevel);

        public Icon? Icon { get; }
        public AssetReferenceGameObject? View { get; }
        public bool IsCity { get; }
        public int UpgradeLevel { get; }
    }

    public void SetData(Data data)
    {
        _data = data;
        _title.Localized(data.Title);
        bool isUpgrade = data.Type == UnlockType.Upgrade;
        _badge.Object.Active = !isUpgrade;
        _badge.Localized(data.Type == UnlockType.Increase ? GlobalKeys.PlusOne : GlobalKeys.New);
        _upgradeBadge.Object.Active = isUpgrade;
        _upgradeBadge.Text = $"{data.UpgradeLevel}";

        _ground.Shape = new PlateShape(data.IsCity ? TownGround : FarmGround, 70);
        _iconImage.Show(data.Icon?.GetSprite());
        if (data.View is { } view)
            _entityImage.Set(view);
        else
            _entityImage.Set((Sprite?)null);
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (_data != null)
            _tooltip.Show(Rect, _data.Title, _data.Description);
    }

    public void OnPointerUp(PointerEvent e) => _tooltip.Close();
}
