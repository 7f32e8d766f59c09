namespace Corvane.Gui.Farm;

/// <summary>The machine of a factory, with the recipe that it is working on.</summary>
/// <remarks>After a change, a finished product flies to the shelf. If there is none, the ingredients of the new recipe fall into the machine.</remarks>
public sealed class FactoryMachine : UIComponent
{
    readonly ShapeImage _card = new();
    readonly Image _running = Icons.Image("time", 124);
    readonly Glyph _arrow = new("down", 70) { Color = Palette.Crust };
    readonly Bar _progress = new(Tone.Honey) { Rect = { Size = new(174, 40) } };
    readonly Panel _work;

    /// <summary>The layer with the pictures of ingredients that fall into the machine.</summary>
    readonly Panel _ingredients = new() { Rect = { IgnoresLayout = true } };

    /// <summary>The recipe in the machine, or null if there is none.</summary>
    IdRecipeData? _recipe;

    /// <summary>The recipe that has just left the machine, and the one that has replaced it. Null if <see cref="Play"/> has nothing to animate.</summary>
    IdRecipeData? _readyRecipe, _fullfillRecipe;

    bool _isFull, _isOpen;

    public FactoryMachine()
    {
        _work = new() { With = [new Column { Gap = 10 }], Children = [_progress, SpeedupButton] };
        With = [_card, new Row { Padding = new(12, 0, 16, 7), Gap = 4, Align = new(.5f) }];
        Children = [_running, _work, _arrow, _ingredients];
        Opened = false;
    }

    public BlockButton SpeedupButton { get; } = new(Tone.Plum, radius: 20)
    {
        Glyph = "speedUp",
        Icon = "cash",
        FontSize = 30,
        IgnoresDoubleClicks = true,
        Rect = { Size = new(174, 64) }
    };

    /// <summary>Whether the machine is highlighted, because the player can drop a recipe there.</summary>
    public bool Opened
    {
        set
        {
            if (value != _isOpen)
                (value ? SoundConfig.C.factoryOpenMachine : SoundConfig.C.factoryCloseMachine).PlayOnceInUI();
            _isOpen = value;
            _card.Shape = new BlockShape(new(Palette.White, Palette.White, value ? Tone.Leaf.Lip : Palette.Crust, Palette.Cocoa), 26, 7)
            {
                Ring = value ? Tone.Leaf.Face : null
            };
        }
    }

    /// <summary>Whether the next call of <see cref="Play"/> moves a finished product to the shelf.</summary>
    public bool IsReadyAnimation => _readyRecipe?.recipeData != null;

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
        (_readyRecipe, _fullfillRecipe) = isAnimated ? (_recipe, recipe) : (null, null);
        (_recipe, _isFull) = (recipe, isFullStorage);

        var running = recipe?.recipeData;
        _running.Object.Active = running != null;
        _arrow.Object.Active = running == null;
        _work.Object.Active = running != null;
        SpeedupButton.Object.Active = !isFullStorage;
        if (running != null)
            _running.Sprite = App.Assets.Get<Sprite>(running.rewards[0].GetIcon());
    }

    /// <summary>Prevents the current product from flying to the shelf. Call it if the product goes directly to the player.</summary>
    public void ForgetRecipe() => _recipe = null;

    /// <summary>Plays the animations for the changes that the last call of <see cref="SetData"/> has found.</summary>
    /// <param name="shelf">The shelf, which must already contain the finished product.</param>
    internal void Play(FactoryShelf shelf)
    {
        if (IsReadyAnimation && shelf.Newest != null)
            shelf.Receive(_readyRecipe!.recipeData!, from: _running).Forget();
        else if (_fullfillRecipe?.recipeData is { } next)
            Start(next).Forget();
        (_readyRecipe, _fullfillRecipe) = (null, null);
    }

    public void ShowTime(float progress, string text, int price)
    {
        _progress.Value = progress;
        _progress.Text = text;
        SpeedupButton.ShowSpeedupCost(price);
    }

    async Task Start(RecipeData recipe)
    {
        if (await FactoryMotions.Fill(this, _ingredients, recipe) && !IsDestroyed && _recipe?.recipeData == recipe)
            SoundConfig.C.factoryStartWork.PlayOnceInUI();
    }
}
