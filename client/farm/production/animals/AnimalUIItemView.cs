using Corvane.Farm;
using Corvane.Story;

namespace Corvane.Gui.Farm;

/// <summary>The card of an animal in the panel of its pen. Shows whether it is hungry, eating or finished, or its price if the player can buy it.</summary>
public sealed class AnimalUIItemView : UIComponent, IDataView<AnimalUIItemView.Data>, IHandTarget
{
    static readonly Vector2 CardSize = new(150, 190);

    readonly ShapeImage _card = new();

    /// <summary>A green background, because white animals would be hard to see on the white card.</summary>
    readonly ShapeImage _meadow = new()
    {
        Shape = new PlateShape(Color.Hex(0xDDECB4), 62),
        TakesPointers = false,
        Rect = { Size = new(126), Position = new(0, 18) }
    };

    readonly UIPrefabView _animal = new() { Rect = { Size = new(116), Position = new(0, 20) } };
    readonly Image _offered = Picture(112, new(0, 20)), _food = Picture(50, new(50, 62)), _ready = Picture(92, new(0, -8));
    readonly Badge _count = new("", Tone.Leaf) { Rect = { Anchor = Anchor.TopRight with { Pivot = new(.5f) }, Position = new(-16, -16) } };
    readonly TimeLabel _time = new(color: Palette.Cocoa, size: 25) { Rect = { Anchor = Anchor.Bottom, Position = new(0, 12) } };
    readonly ItemStackView _price = new() { Rect = { Anchor = Anchor.Bottom, Position = new(0, 12) } };
    Data _data = null!;
    AnimalsEntityBehaviour? _house;
    AnimalSlotView? _animalView;

    public AnimalUIItemView()
    {
        Rect.Size = CardSize;
        _offered.Color = Color.White.Fade(.4f);
        With = [_card, new TouchArea()];
        Children = [_meadow, _animal, _offered, _food, _ready, _count, _time, _price];
    }

    public sealed record Data(RecipeHostAnimals Host, int SlotId, AnimalsScreen Screen);

    public int SlotId => _data.SlotId;

    public bool IsBought => SlotId < _data.Host.slotCount;

    /// <summary>The animal's recipe in the profile, or null if it is hungry. The card can already show a newer state (<see cref="SetRecipeState"/>).</summary>
    public RecipeData? Recipe => IsBought ? _data.Host.RecipeFromSlot(SlotId) : null;

    public bool IsEmpty => Recipe == null;

    public bool IsFinished => !IsEmpty && _data.Host.IsFinishSlot(SlotId);

    public void SetData(Data data)
    {
        _data = data;
        // The card always shows the same slot, so the animal is only replaced when another pen opens.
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
        var eating = isFinished ? null : recipe;
        _food.Object.Active = eating != null;
        _time.Object.Active = eating != null;
        if (eating != null)
        {
            _food.Sprite = App.Assets.Get<Sprite>(eating.cost[0].GetIcon());
            // The profile doesn't contain the recipe until the request has been sent. Until then, the card shows the full duration.
            if (Recipe == null)
                _time.Text = Recipes.InstanceReadonly.GetDuration(eating, Timestamp.Null).GetFormatter().Countdown;
            Tick();
        }
        ShowProduct(isFinished ? recipe!.rewards[0] : ItemStack.None);
    }

    /// <summary>Updates the remaining time. Called once a second.</summary>
    public void Tick()
    {
        if (Recipe is { } recipe && _time.Object.Active)
            _time.Text = Recipes.InstanceReadonly.GetFinishTime(recipe, _data.Host.GetSlot(SlotId).start).TimeLeft.GetFormatter().Countdown;
    }

    void ShowProduct(ItemStack product)
    {
        _ready.Object.Active = product.exists;
        _count.Object.Active = product.amount > 1;
        if (product.exists)
            _ready.Sprite = App.Assets.Get<Sprite>(product.GetIcon());
        _count.Text = $"{product.amount}";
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

    static Image Picture(float size, Vector2 position) => new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(size), Position = position } };
}
