namespace Corvane.Gui.Farm;

/// <summary>Shows the recipe that a factory is working on.</summary>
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

    IdRecipeData? _recipe, _readyRecipe, _fullfillRecipe;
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

    /// <summary>Called when a finished product has flown from the machine to the shelf.</summary>
    public Action? ProductArrived { get; set; }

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

    public void SetData(IdRecipeData? recipe, bool isFullStorage, bool skipAnimations)
    {
        (_readyRecipe, _fullfillRecipe) = (null, null);
        if (skipAnimations)
            _ingredients.Object.DestroyChildren();
        // Production stops while the shelf is full, and continues without an animation.
        bool hasMovedOn = _isFull && !isFullStorage;
        if (!skipAnimations && !hasMovedOn && !IdRecipeData.IsEqual(recipe, _recipe))
            (_readyRecipe, _fullfillRecipe) = (_recipe, recipe);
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
    /// <param name="newest">The slot on the shelf to which a finished product flies. Null if there is none.</param>
    public void Play(UIComponent layer, FactoryReadyItemView? newest)
    {
        if (IsReadyAnimation && newest != null)
            FlyProductToShelf(layer, _readyRecipe!.recipeData!, newest).Forget();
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

    async Task FlyProductToShelf(UIComponent layer, RecipeData recipe, FactoryReadyItemView slot)
    {
        SoundConfig.C.factoryItemReady.PlayOnceInUI();
        if (await FactoryMotions.FlyToShelf(layer, recipe.rewards[0].GetIcon(), _running, slot))
            ProductArrived?.Invoke();
    }
}
