using Corvane.Kit;

namespace Corvane.Gui.Farm;

/// <summary>A place behind the machine, where a recipe waits. The last one may be for sale.</summary>
public sealed class FactoryQueueItemView : UIComponent, IDataView<FactoryQueueItemView.Data>
{
    static readonly PlateShape ForSale = new(Color.Clear, 24) { Line = (Palette.Crust, 5), IsDashed = true };

    readonly ShapeImage _box = new();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(92) } };
    readonly Glyph _plus = new("add", 52) { Color = Palette.Crust, Rect = { Position = new(0, 20) } };
    readonly ItemStackView _price = new(40) { Rect = { Anchor = Anchor.Bottom, Position = new(0, 14) } };
    readonly Button _buyButton = new();
    Data? _data;
    Tween? _motion;

    public FactoryQueueItemView()
    {
        Rect.Size = new(112, 143);
        With = [_box, _buyButton, new TouchArea()];
        Children = [_icon, _plus, _price];
        _buyButton.Clicked = () => _data?.Buy?.Invoke();
    }

    /// <param name="Recipe">What waits there; none in a free place.</param>
    /// <param name="MachineRecipe">What the machine works on meanwhile.</param>
    /// <param name="SkipAnimations">It was like that before.</param>
    /// <param name="Price">Of a place that is for sale.</param>
    /// <param name="Buy">Buys it.</param>
    public sealed record Data(IdRecipeData? Recipe, IdRecipeData? MachineRecipe, bool SkipAnimations, ItemStack Price = default, Action? Buy = null);

    public void SetData(Data data)
    {
        var old = _data;
        _data = data;
        bool isForSale = data.Buy != null;
        _box.Shape = isForSale ? ForSale : WellShape.Butter with { Radius = 24 };
        _buyButton.Interactable = isForSale;
        _plus.Object.Active = _price.Object.Active = isForSale;
        _price.SetData(data.Price);
        StopBlinkIcon();
        if (data.SkipAnimations || old == null || isForSale)
            return;
        if (data.Recipe?.recipeData is { } recipe && old.Recipe?.recipeData == null)
            Take(recipe).Forget();
        else if (old.Buy != null || old.MachineRecipe != null && !IdRecipeData.IsEqual(data.MachineRecipe, old.MachineRecipe))
            MoveUp();
    }

    /// <summary>The recipe that the player holds would come here.</summary>
    public void StartBlinkIcon(RecipeData recipe)
    {
        Show(recipe);
        _motion = _icon.Animate(.2f, .7f, .4f, alpha => _icon.Color = Color.White.Fade(alpha), Ease.InOutSine).InRealTime().Repeat(backAndForth: true);
    }

    public void StopBlinkIcon()
    {
        _motion?.Kill();
        _icon.Color = Color.White;
        Show(_data?.Recipe?.recipeData);
    }

    void Show(RecipeData? recipe)
    {
        _icon.Object.Active = recipe != null;
        if (recipe != null)
            _icon.Sprite = App.Assets.Get<Sprite>(recipe.rewards[0].GetIcon());
    }

    async Task Take(RecipeData recipe)
    {
        await FactoryMotions.Fill(this, recipe);
        SoundConfig.C.factoryCloseBox.PlayOnceInUI();
    }

    /// <summary>The queue has advanced by one place.</summary>
    void MoveUp() => _motion = _icon.Animate(120, 0, .25f, x => _icon.Rect.Shift = new(x, 0), Ease.OutCubic).InRealTime();
}
