using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>
/// What a factory works on. Each refresh tells it what it holds now; it compares that with what it showed before, lets a
/// good that is done fly to the shelf, and swallows what the next one takes.
/// </summary>
public sealed class FactoryMachine : UIComponent
{
    readonly ShapeImage _card = new();
    readonly Image _running = Icons.Image("time", 124);
    readonly Glyph _arrow = new("down", 70) { Color = Palette.Crust };
    readonly Bar _progress = new(Tone.Honey) { Rect = { Size = new(174, 40) } };
    readonly BlockButton _speedup = new(Tone.Plum, radius: 20) { Glyph = "speedUp", Icon = "cash", FontSize = 30, IgnoresDoubleClicks = true, Rect = { Size = new(174, 64) } };
    readonly Panel _work;

    IdRecipeData? _recipe, _readyRecipe, _fullfillRecipe;
    bool _isFull, _isOpen;

    public FactoryMachine()
    {
        _work = new() { With = [new Column { Gap = 10 }], Children = [_progress, _speedup] };
        With = [_card, new Row { Padding = new(12, 0, 16, 7), Gap = 4, Align = new(.5f) }];
        Children = [_running, _work, _arrow];
        Opened = false;
    }

    public BlockButton SpeedupButton => _speedup;

    /// <summary>Called when a good has reached the shelf. The player may have taken others meanwhile, so it may have another place by now.</summary>
    public Action? Brought { get; set; }

    /// <summary>Something is on its way from it to the shelf.</summary>
    public bool IsBringing { get; private set; }

    /// <summary>It waits for the recipe that the player holds.</summary>
    public bool Opened
    {
        set
        {
            if (value != _isOpen)
                (value ? SoundConfig.C.factoryOpenMachine : SoundConfig.C.factoryCloseMachine).PlayOnceInUI();
            _isOpen = value;
            _card.Shape = new BlockShape(new(Palette.White, Palette.White, value ? Tone.Leaf.Lip : Palette.Crust, Palette.Cocoa), 26, 7) { Ring = value ? Tone.Leaf.Face : null };
        }
    }

    /// <summary>A good has just left it for the shelf.</summary>
    public bool IsReadyAnimation => _readyRecipe?.recipeData != null;

    /// <param name="recipe">What it works on; null when it is idle.</param>
    /// <param name="isFullStorage">It waits, because the shelf is full.</param>
    /// <param name="skipAnimations">It was like that before.</param>
    public void SetData(IdRecipeData? recipe, bool isFullStorage, bool skipAnimations)
    {
        (_readyRecipe, _fullfillRecipe) = (null, null);
        // A full shelf held the good in the machine, and it has just moved on.
        bool hasMovedOn = _isFull && !isFullStorage;
        if (!skipAnimations && !hasMovedOn && !IdRecipeData.IsEqual(recipe, _recipe))
            (_readyRecipe, _fullfillRecipe) = (_recipe, recipe);
        (_recipe, _isFull) = (recipe, isFullStorage);

        var running = recipe?.recipeData;
        _running.Object.Active = running != null;
        _arrow.Object.Active = running == null;
        _work.Object.Active = running != null;
        _speedup.Object.Active = !isFullStorage;
        if (running != null)
            _running.Sprite = App.Assets.Get<Sprite>(running.rewards[0].GetIcon());
    }

    /// <summary>What it holds goes straight to the player, so nothing will fly to the shelf.</summary>
    public void ForgetRecipe() => _recipe = null;

    /// <summary>Plays what the last <see cref="SetData"/> has found.</summary>
    /// <param name="layer">What goods fly over.</param>
    /// <param name="newest">The place on the shelf that gets the good.</param>
    public void Play(UIComponent layer, FactoryReadyItemView? newest)
    {
        if (IsReadyAnimation && newest != null)
            Bring(layer, _readyRecipe!.recipeData!, newest).Forget();
        else if (_fullfillRecipe?.recipeData is { } next)
            Start(next).Forget();
        (_readyRecipe, _fullfillRecipe) = (null, null);
    }

    public void ShowTime(float progress, string text, int price)
    {
        _progress.Value = progress;
        _progress.Text = text;
        _speedup.ShowSpeedupCost(price);
    }

    async Task Start(RecipeData recipe)
    {
        await FactoryMotions.Fill(this, recipe);
        if (!IsDestroyed && _recipe?.recipeData == recipe)
            SoundConfig.C.factoryStartWork.PlayOnceInUI();
    }

    async Task Bring(UIComponent layer, RecipeData recipe, FactoryReadyItemView place)
    {
        IsBringing = true;
        SoundConfig.C.factoryItemReady.PlayOnceInUI();
        try
        {
            await FactoryMotions.FlyToShelf(layer, recipe.rewards[0].GetIcon(), _running, place);
        }
        finally
        {
            IsBringing = false;
        }
        if (!IsDestroyed)
            Brought?.Invoke();
    }
}
