namespace Corvane.Gui.Shell;

/// <summary>A card of the level-up screen for something that the new level unlocks. Pressing the card shows a tooltip.</summary>
public sealed class UnlockedView : UIComponent, IDataView<UnlockedView.Data>, IPointerDown, IPointerUp
{
    public const float Width = 184;

    readonly Image _iconImage = new() { KeepsAspect = true, TakesPointers = false };
    readonly EntityImage _entityImage = new() { scaleHeight = true };
    readonly ShapeImage _ground = new() { TakesPointers = false };

    // Only one of the badges is visible: that of upgrades shows a level, the other one "New" or "+1".
    readonly Badge _badge = new("", Tone.Honey, 20), _upgradeBadge = new("", Tone.Sky, 22);
    readonly Label _title = Lettering.Plain("", 25).Centred(.95f, smallest: 20);
    Data? _data;

    public UnlockedView()
    {
        Rect.Size = new(Width, 214);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 24, 7) }];
        Children =
        [
            _ground.Sized(140, 140).On(Anchor.Center, y: 26),
            _iconImage.Sized(132, 132).On(Anchor.Center, y: 26),
            _entityImage.Sized(140, 140).On(Anchor.Center, y: 28),
            _title.Sized(Width - 12, 54).In(Anchor.Bottom, new(0, 0, 0, 12)),
            _badge.In(Anchor.TopRight, new(0, -12, -10, 0)),
            _upgradeBadge.In(Anchor.TopRight, new(0, -12, -10, 0))
        ];
    }

    public enum UnlockType
    {
        New = 0,

        /// <summary>The player can build or buy one more of the object.</summary>
        Increase = 1,

        Upgrade = 2,
    }

    /// <summary>Describes something that a new level unlocks. Its picture is either an icon or an object of the world.</summary>
    /// <param name="Order">The position among the cards. The one with the lowest number comes first.</param>
    public sealed record Data(UnlockType Type, Lkey Title, Lkey Description, int Order)
    {
        /// <summary>Describes an item. Its card comes after those of buildings and decorations.</summary>
        public Data(UnlockType type, Lkey title, Lkey description, Icon icon) : this(type, title, description, int.MaxValue) => Icon = icon;

        /// <summary>Describes an object in the town or on the farm. The cards for the town come first.</summary>
        /// <param name="upgradeLevel">The level to which the player can upgrade the building. Only used for <see cref="UnlockType.Upgrade"/>.</param>
        public Data(UnlockType type, Lkey title, Lkey description, AssetReferenceGameObject view, bool isCity, int upgradeLevel = 0)
            : this(type, title, description, isCity ? 0 : 1)
        {
            View = view;
            IsCity = isCity;
            UpgradeLevel = upgradeLevel;
        }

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
        // The background has the colour of streets for objects of the town, and of grass for everything else.
        _ground.Shape = new PlateShape(data.IsCity ? Color.Hex(0xF4E6CF) : Color.Hex(0xEFF5D4), 70);
        _iconImage.Show(data.Icon?.GetSprite());
        if (data.View is { } view)
            _entityImage.Set(view);
        else
            _entityImage.Set((Sprite?)null);
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (_data != null)
            GetTooltip().Show(Rect, _data.Title, _data.Description);
    }

    public void OnPointerUp(PointerEvent e) => GetTooltip().Close();

    /// <summary>Returns the tooltip that all cards of a screen share. Creates it for the first card that needs it.</summary>
    UnlockedTooltip GetTooltip()
    {
        var screen = Object.GetAbove<UIScreen>()!.Object;
        return screen.GetBelow<UnlockedTooltip>(inactive: true) ?? screen.AddChild(new UnlockedTooltip());
    }
}
