using Corvane.Farm;
using Corvane.Story;

namespace Corvane.Gui.Farm;

/// <summary>The card of an animal in the panel of its pen. Shows whether it is hungry, eating or finished, or its price if the player can buy it.</summary>
/// <remarks>
/// The card can be ahead of the profile: it shows that an animal was fed or its product collected before the request is sent (<see cref="SetRecipeState"/>).
/// The properties always return the state in the profile. When that changes or an animal has finished eating, the panel calls <see cref="SetData"/>.
/// </remarks>
public sealed class AnimalUIItemView : UIComponent, IDataView<AnimalUIItemView.Data>, IHandTarget
{
    public const float Width = 150, Height = 190;

    readonly ShapeImage _card = new();

    /// <summary>A green background, because white animals would be hard to see on the white card.</summary>
    readonly ShapeImage _meadow = new PlateShape(Color.Hex(0xDDECB4), 62).Drawn();
    readonly AnimalPicture _animal = new();

    /// <summary>The living animal in the picture, or null if the card has only offered one for sale so far.</summary>
    AnimalSlotView? _animalView;

    /// <summary>The picture of an animal for sale.</summary>
    readonly Image _offered = CreateImage();

    /// <summary>The feed that the animal is eating, or that a tutorial shows for a moment over a hungry animal.</summary>
    readonly Image _food = CreateImage();

    /// <summary>The finished product, which the player can collect.</summary>
    readonly Image _ready = CreateImage();
    readonly Badge _count = new("", Tone.Leaf);
    readonly TimeLabel _time = new(color: Palette.Cocoa, size: 25);
    readonly ItemStackView _price = new();
    Data _data = null!;

    /// <summary>The recipe that the card shows as running, even if the profile doesn't contain it yet. Null if the card shows no eating animal.</summary>
    RecipeData? _shownRecipe;

    public AnimalUIItemView()
    {
        Rect.Size = new(Width, Height);
        _offered.Color = Color.White.Fade(.4f);
        With = [_card, new TouchArea()];
        Children =
        [
            _meadow.Sized(126, 126).On(Anchor.Center, y: 18),
            _animal.Sized(116, 116).On(Anchor.Center, y: 20),
            _offered.Sized(112, 112).On(Anchor.Center, y: 20),
            _food.Sized(50, 50).On(Anchor.Center, 50, 62),
            _ready.Sized(92, 92).On(Anchor.Center, y: -8),
            _count.On(Anchor.TopRight, 16, 16),
            _time.In(Anchor.Bottom, 12),
            _price.In(Anchor.Bottom, 12)
        ];
    }

    public sealed record Data(RecipeHostAnimals Host, int SlotId, AnimalsScreen Screen);

    public int SlotId => _data.SlotId;
    public bool IsBought => SlotId < _data.Host.slotCount;

    /// <summary>The animal's recipe, which may be finished. Null if the animal is hungry or isn't bought yet.</summary>
    public RecipeData? Recipe => IsBought ? _data.Host.RecipeFromSlot(SlotId) : null;

    public bool IsEmpty => Recipe == null;
    public bool IsFinished => !IsEmpty && _data.Host.IsFinishSlot(SlotId);
    public bool IsEating => !IsEmpty && !IsFinished;
    bool IsHungry => IsBought && IsEmpty;

    public void SetData(Data data)
    {
        _data = data;
        var pen = data.Screen.Entity;
        if (IsBought)
            _animalView = _animal.Show(pen, data.Host, SlotId);
        _card.Shape = IsBought
            ? new BlockShape(Palette.Card, 24, 7)
            : new PlateShape(Color.Clear, 24) { Line = (Palette.Crust, 5), IsDashed = true };
        _meadow.Object.Active = _animal.Object.Active = IsBought;
        _offered.Object.Active = _price.Object.Active = !IsBought;
        _offered.Sprite = App.Assets.Get<Sprite>(pen.Kind.Animals[0]);
        _price.SetData(data.Host.UpgradeCost);
        ShowState(Recipe, IsFinished);
    }

    /// <summary>Shows that the animal was fed or that its product was collected, even if the profile doesn't contain the change yet.</summary>
    /// <param name="recipe">The recipe with which the animal was fed, or null if it is hungry again.</param>
    public void SetRecipeState(RecipeData? recipe) => ShowState(recipe, isFinished: false);

    /// <summary>Returns whether the player can give feed to this animal.</summary>
    public bool CanApply(IFarmProductionTool? tool) => tool != null && IsHungry;

    /// <summary>Makes a hungry animal hop again and again when the player takes feed. Releasing the feed doesn't end the hopping.</summary>
    public void SetActiveTool(bool active)
    {
        if (active && IsHungry)
            _animal.Hop();
        else
            _animal.Rect.Shift = default;
    }

    protected override void OnEnable() => OwnWhileEnabled(VornSchedule.EachSecond(ShowTime));

    /// <summary>Shows feed for a moment if the animal is hungry. Called when the hand of a tutorial passes over the animal.</summary>
    void IHandTarget.OverHand()
    {
        if (!IsHungry)
            return;
        _food.Sprite = App.Assets.Get<Sprite>(_data.Host.data.elements[0].cost[0].GetIcon());
        _food.Object.Active = true;
        _food.Animate(.8f, 0, 1, alpha => _food.Color = Color.White.Fade(alpha), Ease.Linear).InRealTime().After(.4f).OnEnd(_ =>
        {
            // When the game restarts, the profile is gone before the panel is.
            if (Profile.current == null)
                return;
            _food.Color = Color.White;
            // The player may have fed the animal in the meantime.
            _food.Object.Active = IsEating;
        });
    }

    /// <summary>Shows the animal with its running or finished recipe. Without a recipe, it is hungry.</summary>
    void ShowState(RecipeData? recipe, bool isFinished)
    {
        _animalView.Alive()?.SetRecipeState(recipe, isFinished);
        ShowFeed(isFinished ? null : recipe);
        ShowProduct(isFinished ? recipe!.rewards[0] : ItemStack.None);
    }

    /// <summary>Shows the feed that the animal is eating, and the remaining time. Null hides both.</summary>
    void ShowFeed(RecipeData? recipe)
    {
        _shownRecipe = recipe;
        _food.Object.Active = _time.Object.Active = recipe != null;
        if (recipe != null)
            _food.Sprite = App.Assets.Get<Sprite>(recipe.cost[0].GetIcon());
        ShowTime();
    }

    void ShowTime()
    {
        if (_shownRecipe == null)
            return;
        // The recipe only starts when the profile contains it. Until then, the card shows the full duration.
        var left = Recipe is { } started
            ? Recipes.InstanceReadonly.GetFinishTime(started, _data.Host.GetSlot(SlotId).start).TimeLeft
            : Recipes.InstanceReadonly.GetDuration(_shownRecipe, Timestamp.Null);
        _time.Text = left.GetFormatter().Countdown;
    }

    /// <summary>Shows the product that the player can collect, and its amount if there is more than one. <see cref="ItemStack.None"/> hides both.</summary>
    void ShowProduct(ItemStack product)
    {
        _ready.Object.Active = product.exists;
        if (product.exists)
            _ready.Sprite = App.Assets.Get<Sprite>(product.GetIcon());
        _count.Object.Active = product.amount > 1;
        _count.Text = $"{product.amount}";
    }

    static Image CreateImage() => new() { KeepsAspect = true, TakesPointers = false };
}
