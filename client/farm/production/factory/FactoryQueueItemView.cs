namespace Corvane.Gui.Farm;

/// <summary>A slot in the queue of a factory, in which a recipe waits. The last slot can be for sale.</summary>
public sealed class FactoryQueueItemView : UIComponent, IDataView<FactoryQueueItemView.Data>
{
    static readonly PlateShape ForSale = new(Color.Clear, 24) { Line = (Palette.Crust, 5), IsDashed = true };

    readonly ShapeImage _box = new();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Glyph _plus = new("add", 52) { Color = Palette.Crust };
    readonly ItemStackView _price = new(40);
    readonly Row _offer = new() { Gap = 5 };
    readonly Button _buyButton = new();

    /// <summary>The layer with the pictures of ingredients that fall into the slot.</summary>
    readonly Panel _ingredients = new();

    Data? _data;
    Tween? _motion;

    public FactoryQueueItemView()
    {
        Rect.Size = new(112, 143);
        With = [_box, _buyButton, new TouchArea()];
        _offer.Add(_plus, _price);
        // The icon grows with the slot, whose size depends on the length of the queue.
        Children = [_icon.In(new(new(.09f), new(.91f), new(.5f))), _offer.In(Anchor.Fill), _ingredients];
        _buyButton.Clicked = () => _data?.Offer?.Buy();
    }

    /// <param name="Recipe">The waiting recipe, or null if the slot is free.</param>
    /// <param name="MachineRecipe">The recipe in the machine, or null. If it changes, the queue has moved up.</param>
    /// <param name="Offer">The offer if the slot is for sale, otherwise null.</param>
    public sealed record Data(IdRecipeData? Recipe, IdRecipeData? MachineRecipe, bool SkipAnimations, Offer? Offer = null);

    /// <param name="IsFlat">Whether the price is beside the plus sign instead of below it, because the slot is low.</param>
    public sealed record Offer(ItemStack Price, Action Buy, bool IsFlat);

    public void SetData(Data data)
    {
        var old = _data;
        _data = data;
        bool isForSale = data.Offer != null;
        _box.Shape = isForSale ? ForSale : WellShape.Butter with { Radius = 24 };
        _buyButton.Interactable = isForSale;
        _offer.Object.Active = isForSale;
        if (data.Offer is { } offer)
        {
            _price.SetData(offer.Price);
            ArrangeOffer(offer.IsFlat);
        }
        StopBlinkIcon();
        if (data.SkipAnimations)
            _ingredients.Object.DestroyChildren();
        else if (old != null && !isForSale)
            AnimateChange(old, data);
    }

    /// <summary>Shows a blinking icon of the recipe that the player is dragging, because the recipe would be added to this slot.</summary>
    public void StartBlinkIcon(RecipeData recipe)
    {
        Show(recipe);
        _motion = _icon.Animate(.2f, .7f, .4f, alpha => _icon.Color = Color.White.Fade(alpha), Ease.InOutSine).InRealTime().Repeat(backAndForth: true);
    }

    /// <summary>Ends all motion of the icon, and shows the recipe that really waits in the slot.</summary>
    public void StopBlinkIcon()
    {
        _motion?.Kill();
        _icon.Color = Color.White;
        _icon.Rect.Shift = default;
        Show(_data?.Recipe?.recipeData);
    }

    /// <summary>Places the price of the slot beside the plus sign, or below it if the slot is high enough.</summary>
    void ArrangeOffer(bool isFlat)
    {
        // The row contains either both, or only the price at its lower edge. The plus sign is then above it.
        _plus.Rect.IgnoresLayout = !isFlat;
        _plus.Rect.Size = new(isFlat ? 32 : 52);
        if (!isFlat)
            _plus.Rect.Position = new(0, 20);
        _offer.Align = new(.5f, isFlat ? .5f : 0);
        _offer.Padding = new(0, isFlat ? 0 : 14);
    }

    /// <summary>Animates a recipe that the player has added, or the movement of the queue. If both have happened, the new recipe matters more.</summary>
    void AnimateChange(Data old, Data data)
    {
        bool hasMovedUp = old.MachineRecipe != null && !IdRecipeData.IsEqual(data.MachineRecipe, old.MachineRecipe);
        if (data.Recipe?.recipeData is { } recipe && old.Recipe?.recipeData == null)
            Take(recipe).Forget();
        else if (hasMovedUp)
            MoveUp();
    }

    void Show(RecipeData? recipe)
    {
        _icon.Object.Active = recipe != null;
        if (recipe != null)
            _icon.Sprite = App.Assets.Get<Sprite>(recipe.rewards[0].GetIcon());
    }

    async Task Take(RecipeData recipe)
    {
        if (await FactoryMotions.Fill(this, _ingredients, recipe))
            SoundConfig.C.factoryCloseBox.PlayOnceInUI();
    }

    /// <summary>Moves the icon from the next slot into this one, because the queue has moved up.</summary>
    void MoveUp()
    {
        var next = Object.Parent!.Children.ElementAtOrDefault(Object.SiblingIndex + 1);
        var offset = next is { IsLive: true } ? next.Rect.Position - Rect.Position : new(Rect.Width, 0);
        _motion = _icon.Animate(1, 0, .25f, rest => _icon.Rect.Shift = offset * rest, Ease.OutCubic).InRealTime();
    }
}
