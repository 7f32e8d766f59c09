using Corvane.Farm;
using Corvane.Story;

namespace Corvane.Gui.Farm;

/// <summary>The card of an animal in the panel of its pen. Shows whether it is hungry, eating or finished, or its price if the player can buy it.</summary>
/// <remarks>
/// While the player drags feed or sweeps over products, the card already shows the results (<see cref="SetRecipeState"/>). The profile, from which
/// <see cref="Recipe"/>, <see cref="IsEmpty"/> and <see cref="IsFinished"/> come, changes when the player releases the pointer.
/// </remarks>
public sealed class AnimalUIItemView : UIComponent, IDataView<AnimalUIItemView.Data>, IHandTarget
{
    public const float Width = 150, Height = 190;

    readonly ShapeImage _card = new();

    /// <summary>A green background, because white animals would be hard to see on the white card.</summary>
    readonly ShapeImage _meadow = new PlateShape(Color.Hex(0xDDECB4), 62).Drawn();
    readonly UIPrefabView _animal = new();

    /// <summary>The pictures of an animal for sale, of the feed that the animal is eating, and of its finished product.</summary>
    readonly Image _offered = Picture(), _food = Picture(), _ready = Picture();

    readonly Badge _count = new("", Tone.Leaf);
    readonly TimeLabel _time = new(color: Palette.Cocoa, size: 25);
    readonly ItemStackView _price = new();
    Data _data = null!;
    AnimalSlotView? _animalView;

    /// <summary>The pen in which <see cref="_animalView"/> lives, or null if there is no animal yet.</summary>
    AnimalsEntityBehaviour? _house;

    /// <summary>The recipe that the card shows as running, or null if the animal isn't eating.</summary>
    RecipeData? _eating;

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

    /// <summary>The animal's recipe in the profile, or null if it is hungry.</summary>
    public RecipeData? Recipe => IsBought ? _data.Host.RecipeFromSlot(SlotId) : null;

    public bool IsEmpty => Recipe == null;

    public bool IsFinished => !IsEmpty && _data.Host.IsFinishSlot(SlotId);

    public void SetData(Data data)
    {
        _data = data;
        // The card always shows the same slot, so the animal is only replaced when another pen opens. Buying an animal calls this method again.
        if (IsBought && _house != data.Screen.Entity)
        {
            _house = data.Screen.Entity;
            _animal.Set(CreateAnimal, callback: _ => _animalView!.UpdateState());
        }
        _card.Shape = IsBought
            ? new BlockShape(Palette.Card, 24, 7)
            : new PlateShape(Color.Clear, 24) { Line = (Palette.Crust, 5), IsDashed = true };
        _meadow.Object.Active = _animal.Object.Active = IsBought;
        _offered.Object.Active = _price.Object.Active = !IsBought;
        _offered.Sprite = App.Assets.Get<Sprite>(data.Screen.Entity.Animals[0]);
        _price.SetData(data.Host.UpgradeCost);
        SetRecipeState(Recipe, IsFinished);
    }

    /// <summary>Shows whether the animal is hungry, eating or finished, even if the profile doesn't contain that state yet.</summary>
    /// <param name="recipe">The recipe in the slot, or null if the animal is hungry.</param>
    public void SetRecipeState(RecipeData? recipe, bool isFinished = false)
    {
        _animalView.Alive()?.SetRecipeState(recipe, isFinished);
        _eating = isFinished ? null : recipe;
        _food.Object.Active = _time.Object.Active = _eating != null;
        if (_eating != null)
            _food.Sprite = App.Assets.Get<Sprite>(_eating.cost[0].GetIcon());
        Tick();
        var product = isFinished ? recipe!.rewards[0] : ItemStack.None;
        _ready.Object.Active = product.exists;
        if (product.exists)
            _ready.Sprite = App.Assets.Get<Sprite>(product.GetIcon());
        _count.Object.Active = product.amount > 1;
        _count.Text = $"{product.amount}";
    }

    /// <summary>Updates the remaining time. Called once a second.</summary>
    public void Tick()
    {
        if (_eating == null)
            return;
        // The recipe only starts when the profile contains it. Until then, the card shows the full duration.
        var left = Recipe is { } started
            ? Recipes.InstanceReadonly.GetFinishTime(started, _data.Host.GetSlot(SlotId).start).TimeLeft
            : Recipes.InstanceReadonly.GetDuration(_eating, Timestamp.Null);
        _time.Text = left.GetFormatter().Countdown;
    }

    /// <summary>Returns whether the player can give feed to this animal: there is an animal, and it is hungry.</summary>
    public bool CanApply(IFarmProductionTool? tool) => tool != null && IsBought && IsEmpty;

    /// <summary>Makes a hungry animal hop while the player is holding feed.</summary>
    public void SetActiveTool(bool active)
    {
        if (active && CanApply(_data.Screen.Feed))
            _animal.Hop();
        else
            _animal.Rect.Shift = default;
    }

    /// <summary>Shows feed for a moment if the animal is hungry. Called when the hand of a tutorial passes over the animal.</summary>
    void IHandTarget.OverHand()
    {
        if (!IsBought || !IsEmpty)
            return;
        _food.Sprite = App.Assets.Get<Sprite>(_data.Host.data.elements[0].cost[0].GetIcon());
        _food.Object.Active = true;
        _food.Animate(.8f, 0, 1, alpha => _food.Color = Color.White.Fade(alpha), Ease.Linear).InRealTime().After(.4f).OnEnd(_ =>
        {
            // When the game restarts, the profile is gone before the panel is.
            if (Profile.current == null)
                return;
            _food.Color = Color.White;
            _food.Object.Active = !IsEmpty && !IsFinished;
        });
    }

    async Task<SceneObject> CreateAnimal()
    {
        var animal = _animalView = new AnimalSlotView(_house!.Animals);
        await animal.SetData(_data.Host, SlotId);
        // Removes the feed. The picture would have to include it, which would make the animal smaller than the others.
        animal.SetRecipeState(null);
        return animal;
    }

    static Image Picture() => new() { KeepsAspect = true, TakesPointers = false };
}
