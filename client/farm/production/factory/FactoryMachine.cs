namespace Corvane.Gui.Farm;

/// <summary>The machine of a factory. Shows the recipe that it is working on, the remaining time and a button to finish the recipe for diamonds.</summary>
/// <remarks>A refresh first calls <see cref="SetData"/>, then updates the shelf, and then calls <see cref="Play"/>, which animates the change.</remarks>
public sealed class FactoryMachine : UIComponent
{
    readonly ShapeImage _card = new();
    readonly Image _product = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(124) } };
    readonly Glyph _arrow = new("down", 70) { Color = Palette.Crust };
    readonly Bar _progress = new(Tone.Honey);
    readonly Panel _work;

    /// <summary>The layer with the pictures of ingredients that fall into the machine.</summary>
    readonly Panel _ingredients = new() { Rect = { IgnoresLayout = true } };

    /// <summary>The recipe in the machine, or null if there is none. Its id changes even if the same recipe follows.</summary>
    IdRecipeData? _recipe;

    bool _isFull;

    /// <summary>The recipes that left and entered the machine at the last refresh. Both are null if <see cref="Play"/> must not animate the change.</summary>
    RecipeData? _readyRecipe, _fullfillRecipe;

    public FactoryMachine()
    {
        _work = new() { With = [new Column { Gap = 10 }], Children = [_progress.Sized(174, 40), SpeedupButton.Sized(174, 64)] };
        With = [_card, new Row { Padding = new(12, 0, 16, 7), Gap = 4, Align = new(.5f) }];
        Children = [_product, _work, _arrow, _ingredients];
        Opened = false;
    }

    public BlockButton SpeedupButton { get; } = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30, IgnoresDoubleClicks = true };

    /// <summary>Whether the machine is highlighted, because the player can drop the dragged recipe there.</summary>
    public bool Opened
    {
        set
        {
            if (value != field)
                (value ? SoundConfig.C.factoryOpenMachine : SoundConfig.C.factoryCloseMachine).PlayOnceInUI();
            field = value;
            _card.Shape = new BlockShape(new(Palette.White, Palette.White, value ? Tone.Leaf.Lip : Palette.Crust, Palette.Cocoa), 26, 7)
            {
                Ring = value ? Tone.Leaf.Face : null
            };
        }
    }

    /// <summary>Whether a product was finished at the last refresh. <see cref="Play"/> then moves it to the shelf.</summary>
    public bool IsReadyAnimation => _readyRecipe != null;

    /// <param name="recipe">The recipe in the machine, or null if there is none.</param>
    /// <param name="isFullStorage">Whether the shelf is full, so that production has stopped.</param>
    /// <param name="skipAnimations">Whether nothing must be animated, because the player has just opened the panel or restored the window.</param>
    public void SetData(IdRecipeData? recipe, bool isFullStorage, bool skipAnimations)
    {
        if (skipAnimations)
            _ingredients.Object.DestroyChildren();
        // A recipe that had to wait for room on the shelf leaves the machine without animation.
        bool hadToWait = _isFull && !isFullStorage;
        bool isAnimated = !skipAnimations && !hadToWait && !IdRecipeData.IsEqual(recipe, _recipe);
        _readyRecipe = isAnimated ? _recipe?.recipeData : null;
        _fullfillRecipe = isAnimated ? recipe?.recipeData : null;
        _recipe = recipe;
        _isFull = isFullStorage;

        var running = recipe?.recipeData;
        _product.Object.Active = running != null;
        _arrow.Object.Active = running == null;
        _work.Object.Active = running != null;
        SpeedupButton.Object.Active = !isFullStorage;
        if (running != null)
            _product.Sprite = App.Assets.Get<Sprite>(running.rewards[0].GetIcon());
    }

    /// <summary>Prevents the current product from flying to the shelf at the next refresh. Call it before a request that gives it to the player.</summary>
    public void ForgetRecipe() => _recipe = null;

    /// <summary>Moves a finished product to the shelf. If there is none, the ingredients of the next recipe fall into the machine.</summary>
    internal void Play(FactoryShelf shelf)
    {
        if (IsReadyAnimation && shelf.Newest != null)
            shelf.Receive(_readyRecipe!, from: _product).Forget();
        else if (_fullfillRecipe != null)
            Fill(_fullfillRecipe).Forget();
    }

    /// <param name="progress">How much of the recipe is done, from 0 to 1.</param>
    /// <param name="price">The number of diamonds for which the player can finish the recipe.</param>
    public void ShowTime(float progress, string text, int price)
    {
        _progress.Value = progress;
        _progress.Text = text;
        SpeedupButton.ShowSpeedupCost(price);
    }

    async Task Fill(RecipeData recipe)
    {
        bool isFilled = await FactoryMotions.Fill(this, _ingredients, recipe);
        if (isFilled && !IsDestroyed && _recipe?.recipeData == recipe)
            SoundConfig.C.factoryStartWork.PlayOnceInUI();
    }
}
