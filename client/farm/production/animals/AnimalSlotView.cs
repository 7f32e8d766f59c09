using Corvane.World;

namespace Corvane.Farm;

/// <summary>An animal of a pen, with its bowl and its feed. Shows nothing until the player has bought the animal.</summary>
/// <param name="animalVariations">The names of the animals' models. If there are several, neighbouring slots have different ones.</param>
public class AnimalSlotView(string[] animalVariations) : Component
{
    /// <summary>The parent of the animal's model. Null until the player has bought the animal.</summary>
    SceneObject? _variant;

    // Null until the models have loaded. Animals without animations have no controllers.
    SceneObject? _foodBowl, _foodView, _goldenFoodView;
    FBXAnimationController? _controller;
    AnimalFollowAnimation? _followAnimatorController;

    /// <summary>Whether the player is holding feed.</summary>
    bool _isActiveTool;

    /// <summary>The states of an animal: hungry, eating, finished, and eating golden feed. The states of its model's animations have the same names.</summary>
    public enum AnimationState { @default = 0, working = 1, done = 2, working_vip = 3 }

    public int SlotId { get; private set; }

    public RecipeHostAnimals? Host { get; private set; }

    public bool NeedToBuy => Host != null && SlotId >= Host.slotCount;

    /// <summary>The names of the models for the bowl, the normal feed and the golden feed. The last one includes its own bowl.</summary>
    protected virtual (string Bowl, string Plain, string Golden) Food => ("foodBowl", "feed", "goldenFeed");

    /// <summary>Returns the position at which an animal can eat from a bowl at the origin.</summary>
    public static Vector3 GetEatingPosition(Model model) => new(0, 0, -.9f * model.Bounds.Min.Z);

    /// <summary>Shows the animal in a slot of a pen. Loads its model when the player has bought the animal.</summary>
    public async Task SetData(RecipeHostAnimals host, int slotId)
    {
        (Host, SlotId) = (host, slotId);
        Object.Name = $"slot #{slotId}";
        if (_variant == null && !NeedToBuy)
            await LoadAnimal(animalVariations[slotId % animalVariations.Length]);
        UpdateState();
    }

    /// <summary>Shows the state of the animal in the profile.</summary>
    public void UpdateState()
    {
        if (Host is not { } host || IsDestroyed)
            return;
        _variant?.Active = !NeedToBuy;
        if (NeedToBuy)
            return;
        var recipe = host.RecipeFromSlot(SlotId);
        SetRecipeState(recipe, recipe != null && host.IsFinishSlot(SlotId));
    }

    /// <summary>Shows whether the animal is hungry, eating or finished, even if the profile doesn't contain that state yet.</summary>
    /// <param name="recipe">The recipe with which the animal was fed, or null if it is hungry.</param>
    public void SetRecipeState(RecipeData? recipe, bool isFinished = false)
    {
        var state = recipe == null ? AnimationState.@default
            : isFinished ? AnimationState.done
            : recipe.IsGoldenFeed ? AnimationState.working_vip
            : AnimationState.working;
        UpdateFoodState(state);
        PlayAnimation(state);
    }

    /// <summary>Sets whether the player is holding feed. If so, a hungry animal looks at the feed.</summary>
    public void SetActiveTool(bool active)
    {
        _isActiveTool = active;
        _followAnimatorController?.Enabled = active;
    }

    protected virtual void AnimationChanged(AnimationState state) { }

    /// <summary>Called when the animal's model has loaded, so that derived classes can add objects to it.</summary>
    /// <param name="variant">The parent of the model and of these objects.</param>
    protected virtual void OnLoaded(SceneObject variant) { }

    void UpdateFoodState(AnimationState state)
    {
        _foodView?.Active = state == AnimationState.working;
        _goldenFoodView?.Active = state == AnimationState.working_vip;
        _foodBowl?.Active = state != AnimationState.working_vip;
    }

    /// <summary>Plays an animation from a random moment on, so that the animals don't all move in step.</summary>
    void PlayAnimation(AnimationState state)
    {
        // Models without a special animation for golden feed play the usual one.
        if (state == AnimationState.working_vip && _controller?.FindState(state.ToString()) == null)
            state = AnimationState.working;
        AnimationChanged(state);
        _controller?.Play(state.ToString(), MathUtils.Random(10));
        _followAnimatorController?.IsAnimationEnabled = state == AnimationState.@default;
    }

    /// <summary>Loads the animal, its bowl and its feed. They appear together, and the animal is hungry at first.</summary>
    async Task LoadAnimal(string name)
    {
        // Set before anything has loaded, so that SetData doesn't load it twice.
        _variant = Object.AddChild(new SceneObject(name));
        var model = await App.Assets.LoadAsync<Model>(name);
        var food = await Task.WhenAll(App.Assets.BuildAsync(Food.Bowl), App.Assets.BuildAsync(Food.Plain), App.Assets.BuildAsync(Food.Golden));
        if (IsDestroyed)
            return;
        (_foodBowl, _foodView, _goldenFoodView) = (food[0], food[1], food[2]);
        UpdateFoodState(AnimationState.@default);
        foreach (var part in food)
            FBXAnimationController.AddTo(Object.AddChild(part));

        _variant.Position = GetEatingPosition(model);
        var animal = _variant.AddChild(model.Build());
        _controller = FBXAnimationController.AddTo(animal);
        if (_controller != null && animal.GetBelow<ModelParts>(inactive: true)!.Find("head") is { } head)
            _followAnimatorController = animal.Add(new AnimalFollowAnimation { animator = _controller, headBone = head, Enabled = _isActiveTool });
        OnLoaded(_variant);
    }
}
