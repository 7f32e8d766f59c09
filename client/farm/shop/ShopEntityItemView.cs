using Corvane.Gui.Events;
using Corvane.Gui.Town;
using Corvane.Story;

namespace Corvane.Gui.Farm;

/// <summary>The card of an object in the shop. The player buys it with a click, or by dragging it out of the shop onto the farm.</summary>
public sealed class ShopEntityItemView : UIComponent, IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    /// <summary>The distance from the card at which a dragged object counts as outside the shop, in UI units.</summary>
    const float DragOutDistance = 200;

    /// <summary>The scale of the picture that follows the pointer during a drag.</summary>
    const float DraggedSize = 1.3f;

    readonly EntityImage _entityView = new() { scaleHeight = true, Rect = { Size = new(190), Position = new(0, 56) } };
    readonly EntityPanel _price = new();
    readonly RequirementPanel _need = new();
    readonly SeasonPassPanel _season = new();

    /// <summary>The picture that follows the pointer while the player drags the object out of the shop. Null if no object is dragged.</summary>
    EntityImage? _overlayView;

    /// <summary>The list that the current drag scrolls, or null if it moves the object. Only vertical drags scroll, and tutorials can prevent that.</summary>
    ScrollView? _scroll;

    public ShopEntityItemView(IShopEntityItem offer)
    {
        ShopData = offer;
        Requirement = ((IShopItem)offer).GetRequirement(); // All offers for objects implement both interfaces.
        FromInventory = offer.FromInventory();
        _entityView.Set(PlayerData.view, spriteScale: offer.Scale);
        // The whole card is a button, because many players click the picture instead of the price.
        With =
        [
            new ShapeImage { Shape = new BlockShape(CanTake ? Palette.Card : Tone.Off with { Face = Tone.Off.Light }, 26, 7) },
            new Button { Clicked = Take },
            new HandPreview { preview = App.Assets.Find<Sprite>(PlayerData.icon.guid) }
        ];
        if (CanTake)
            this.Add(new PlateShape(Color.Hex(0xEFF5D4), 100).Drawn().Sized(200, 200).On(Anchor.Center, 0, 56), _entityView);
        else if (HasAll)
            this.Add(_entityView, Badge.Check(34).On(Anchor.Center, 74, 8));
        else
        {
            _entityView.image.InGrey();
            this.Add(_entityView, Icons.Image("lock", 96).On(Anchor.Center, 0, 42));
        }
        this.Add(_price, _need, _season);
        _need.SetData(this);
        _season.SetData(this);
        Refresh();
    }

    public IShopEntityItem ShopData { get; }
    public PlayerEntityData PlayerData => ShopData.EntityData!;

    /// <summary>The unmet requirement for buying the object, or null if the player can buy it.</summary>
    public Requirement? Requirement { get; }

    /// <summary>Whether the player has the object in storage, so that it costs nothing.</summary>
    public bool FromInventory { get; }

    public bool CanTake => FromInventory || Requirement == null;

    /// <summary>Whether the player already has as many as allowed. False for decorations that the player can still get as an award.</summary>
    bool HasAll => !CanTake && Requirement!.type == Requirement.Type.Limit && ShopData is not AwardedDecorItem;

    public BlockButton BuyButton => _price.Button;

    /// <summary>The button that leads to the season. Null if the card doesn't show an award of the season.</summary>
    public BlockButton? SeasonButton => _season.Object.Active ? _season.Button : null;

    ShopScreen Shop => Object.GetAbove<ShopScreen>()!;

    /// <summary>Updates the price, because the player may now have enough money or too little.</summary>
    public void Refresh() => _price.SetData(this);

    public void Take()
    {
        if (CheckRequirement())
            Shop.BuyItem(this, isDragged: false).Forget();
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e)
    {
        var offset = Vector2.Abs(e.Position - e.PressPosition);
        _scroll = Shop.CanScroll && !HorizontalScrollRectEx.ScrollLocked() && offset.Y > offset.X ? Object.GetAbove<ScrollView>() : null;
        if (_scroll != null)
            _scroll.OnPointerDragBegin(e);
        else if (CheckRequirement())
            PickUp();
    }

    void IPointerDrag.OnPointerDrag(PointerEvent e)
    {
        _scroll?.OnPointerDrag(e);
        if (_overlayView.Alive() is not { } picture)
            return;
        picture.Rect.Shift = Shop.Rect.FromScreen(e.Position) - Shop.Rect.FromScreen(e.PressPosition);
        if (picture.Rect.Shift.Length() <= DragOutDistance)
            return;
        // Without this picture, the card ignores the rest of the drag. The card's own picture stays hidden, because the shop closes.
        picture.DestroyObject();
        Shop.BuyItem(this, isDragged: true).Forget();
    }

    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e)
    {
        Utils.Take(ref _scroll)?.OnPointerDragEnd(e);
        if (Utils.Take(ref _overlayView).Alive() is { } picture)
            ReturnToCard(picture);
    }

    /// <summary>Creates the picture that follows the pointer, in front of the whole shop.</summary>
    void PickUp()
    {
        var picture = _overlayView = Shop.Object.AddChild(new EntityImage { scaleHeight = true, Rect = { Size = _entityView.Rect.Size } });
        picture.Rect.Position = Shop.Rect.FromScreen(_entityView.Rect.ScreenAt(.5f, .5f));
        picture.Set(PlayerData.view, spriteScale: ShopData.Scale);
        picture.Object.ScaleTo(DraggedSize, .4f, Ease.OutBack).InRealTime();
        _entityView.Object.Active = false;
    }

    /// <summary>Moves a picture that was released inside the shop back to the card, whose own picture then appears again.</summary>
    void ReturnToCard(EntityImage picture)
    {
        var from = picture.Rect.Shift;
        void MoveBack(float left)
        {
            picture.Rect.Shift = from * left;
            picture.Object.Scale = new(float.Lerp(1, DraggedSize, left));
        }
        picture.Animate(1, 0, .3f, MoveBack, Ease.OutQuad).InRealTime().OnEnd(_ =>
        {
            picture.DestroyObject();
            _entityView.Object.Active = true;
        });
    }

    /// <summary>Returns whether the player can buy the object. If not, shakes the card and explains the reason if there is a screen for it.</summary>
    bool CheckRequirement()
    {
        if (CanTake)
            return true;
        SoundConfig.C.notPossible.PlayOnceInUI();
        this.Refuse();
        if (PopulationLimitScreen.CanShow(Requirement))
            Explain().Forget();
        return false;
    }

    async Task Explain()
    {
        using var busy = Shop.Lock();
        await ScreenController.Screen<PopulationLimitScreen>().Show(Requirement!);
    }
}
