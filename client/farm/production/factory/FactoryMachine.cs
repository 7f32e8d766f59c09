namespace Corvane.Gui.Farm;

/// <summary>The machine of a factory. Shows the recipe that it is working on, the remaining time and a button to finish the recipe for diamonds.</summary>
public sealed class FactoryMachine : UIComponent
{
    static readonly BlockShape ClosedCard = new(new(Palette.White, Palette.White, Palette.Crust, Palette.Cocoa), 26, 7);
    static readonly BlockShape OpenedCard = ClosedCard with { Tone = ClosedCard.Tone with { Lip = Tone.Leaf.Lip }, Ring = Tone.Leaf.Face };

    readonly ShapeImage _card = new() { Shape = ClosedCard };
    readonly Image _product = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(124) } };
    readonly Glyph _arrow = new("down", 70) { Color = Palette.Crust };
    readonly Bar _progress = new(Tone.Honey);
    readonly Panel _progressAndButton;

    /// <summary>The layer with the pictures of ingredients that fall into the machine.</summary>
    readonly Panel _ingredients = new() { Rect = { IgnoresLayout = true } };

    /// <summary>The recipe at the last refresh, or null. The next refresh compares it with the new one.</summary>
    IdRecipeData? _lastRecipe;

    /// <summary>Whether the shelf is full, so that production has stopped.</summary>
    bool _isFull;

    public FactoryMachine()
    {
        _progressAndButton = new() { With = [new Column { Gap = 10 }], Children = [_progress.Sized(174, 40), SpeedupButton.Sized(174, 64)] };
        With = [_card, new Row { Padding = new(12, 0, 16, 7), Gap = 4, Align = new(.5f) }];
        Children = [_product, _progressAndButton, _arrow, _ingredients];
    }

    public BlockButton SpeedupButton { get; } = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30, IgnoresDoubleClicks = true };

    /// <summary>The shelf to which finished products move. Null if the machine is shown alone.</summary>
    internal FactoryShelf? Shelf { get; init; }

    /// <summary>Whether the machine is highlighted, because it is free for the dragged recipe.</summary>
    public bool Opened
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            _card.Shape = value ? OpenedCard : ClosedCard;
            (value ? SoundConfig.C.factoryOpenMachine : SoundConfig.C.factoryCloseMachine).PlayOnceInUI();
        }
    }

    /// <summary>Whether a product was finished at the last refresh, so that it moves to the shelf.</summary>
    public bool IsReadyAnimation { get; private set; }

    /// <summary>Shows the current recipe, and animates the change since the last call. The <see cref="Shelf"/> must be up to date.</summary>
    /// <param name="skipAnimations">Whether nothing must be animated, because the player has just opened the panel or restored the window.</param>
    public void SetData(IdRecipeData? recipe, bool isFullStorage, bool skipAnimations)
    {
        // When the player makes space on a full shelf, production continues without animation.
        bool continues = _isFull && !isFullStorage;
        bool isAnimated = !skipAnimations && !continues && !IdRecipeData.IsEqual(recipe, _lastRecipe);
        var readyRecipe = isAnimated ? _lastRecipe?.recipeData : null;
        IsReadyAnimation = readyRecipe != null;
        _lastRecipe = recipe;
        _isFull = isFullStorage;
        SpeedupButton.Object.Active = !isFullStorage;
        Show(recipe?.recipeData);
        if (skipAnimations)
            _ingredients.Object.DestroyChildren();
        if (isAnimated)
            AnimateChange(readyRecipe, recipe?.recipeData);
    }

    /// <summary>Forgets the recipe before a request gives its product directly to the player. Otherwise, the next refresh would move it to the shelf.</summary>
    public void ForgetRecipe() => _lastRecipe = null;

    /// <param name="progress">How much of the recipe is done, from 0 to 1.</param>
    /// <param name="price">The number of diamonds for which the player can finish the recipe.</param>
    public void ShowTime(float progress, string text, int price)
    {
        _progress.Value = progress;
        _progress.Text = text;
        SpeedupButton.ShowSpeedupCost(price);
    }

    void Show(RecipeData? recipe)
    {
        _product.Object.Active = _progressAndButton.Object.Active = recipe != null;
        _arrow.Object.Active = recipe == null;
        if (recipe != null)
            _product.Sprite = App.Assets.Get<Sprite>(recipe.rewards[0].GetIcon());
    }

    /// <summary>Moves the finished product to the shelf. Without a product or a slot for it, fills the machine with the next recipe's ingredients.</summary>
    void AnimateChange(RecipeData? readyRecipe, RecipeData? fullfillRecipe)
    {
        if (readyRecipe != null && Shelf is { Newest: { } slot })
            Shelf.Receive(readyRecipe, from: _product, slot).Forget();
        else if (fullfillRecipe != null)
            Fill(fullfillRecipe).Forget();
    }

    async Task Fill(RecipeData recipe)
    {
        bool isFilled = await FactoryMotions.Fill(this, _ingredients, recipe);
        // Meanwhile, the player may have paid to finish the recipe.
        if (isFilled && !IsDestroyed && _lastRecipe?.recipeData == recipe)
            SoundConfig.C.factoryStartWork.PlayOnceInUI();
    }
}
