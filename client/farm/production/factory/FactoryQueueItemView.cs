namespace Corvane.Gui.Farm;

/// <summary>A slot in the queue of a factory, in which a recipe waits. The last slot can be for sale.</summary>
public sealed class FactoryQueueItemView : UIComponent, IDataView<FactoryQueueItemView.Data>
{
    static readonly PlateShape ForSale = new(Color.Clear, 24) { Line = (Palette.Crust, 5), IsDashed = true };

    readonly ShapeImage _box = new();
    readonly Button _buyButton = new();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>The parent of the plus sign and the price. Empty unless the slot is for sale.</summary>
    readonly Panel _offer = new();

    /// <summary>The layer with the pictures of ingredients that fall into the slot.</summary>
    readonly Panel _ingredients = new();

    Data? _data;

    /// <summary>The last animation of the icon, which made it blink or move. It may have ended.</summary>
    Tween? _motion;

    public FactoryQueueItemView()
    {
        Rect.Size = new(112, 143);
        With = [_box, _buyButton, new TouchArea()];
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
        ShowOffer(data.Offer);
        ShowIcon(data.Recipe?.recipeData);
        if (data.SkipAnimations)
            _ingredients.Object.DestroyChildren();
        else if (old != null && data.Offer == null)
            AnimateChange(old, data);
    }

    /// <summary>Shows a blinking icon of the recipe that the player is dragging, because the recipe would be added to this slot.</summary>
    public void StartBlinkIcon(RecipeData recipe)
    {
        ShowIcon(recipe);
        _motion = _icon.Animate(.2f, .7f, .4f, alpha => _icon.Color = Color.White.Fade(alpha), Ease.InOutSine).InRealTime().Repeat(backAndForth: true);
    }

    /// <summary>Shows the recipe that really waits in the slot again.</summary>
    public void StopBlinkIcon() => ShowIcon(_data?.Recipe?.recipeData);

    void ShowOffer(Offer? offer)
    {
        _box.Shape = offer != null ? ForSale : WellShape.Butter with { Radius = 24 };
        _buyButton.Interactable = offer != null;
        _offer.Object.DestroyChildren();
        if (offer == null)
            return;
        var plus = new Glyph("add", offer.IsFlat ? 32 : 52) { Color = Palette.Crust };
        var price = new ItemStackView(40);
        price.SetData(offer.Price);
        _offer.Add(offer.IsFlat
            ? new Row { Gap = 5, Align = new(.5f), Children = [plus, price] }.In(Anchor.Fill)
            : new Column { Gap = 15, Align = new(.5f, 0), Children = [plus, price] }.In(Anchor.Fill, new(0, 14)));
    }

    /// <summary>Shows the product of a recipe without motion. Null hides the icon.</summary>
    void ShowIcon(RecipeData? recipe)
    {
        _motion?.Kill();
        _icon.Color = Color.White;
        _icon.Rect.Shift = default;
        _icon.Object.Active = recipe != null;
        if (recipe != null)
            _icon.Sprite = App.Assets.Get<Sprite>(recipe.rewards[0].GetIcon());
    }

    /// <summary>Animates a recipe that the player has added, or the movement of the queue. If both have happened, the new recipe matters more.</summary>
    void AnimateChange(Data old, Data data)
    {
        bool hasMovedUp = old.MachineRecipe != null && !IdRecipeData.IsEqual(data.MachineRecipe, old.MachineRecipe);
        if (data.Recipe?.recipeData is { } recipe && old.Recipe?.recipeData == null)
            DropIngredients(recipe).Forget();
        else if (hasMovedUp)
            MoveUp();
    }

    async Task DropIngredients(RecipeData recipe)
    {
        bool isFilled = await FactoryMotions.Fill(this, _ingredients, recipe);
        if (isFilled)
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
