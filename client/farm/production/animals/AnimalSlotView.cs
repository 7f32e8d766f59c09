using Corvane.World;

namespace Corvane.Farm;

/// <summary>An animal of a pen, with its bowl and its feed.</summary>
public class AnimalSlotView : Component
{
    readonly string[] _animalVariations;
    readonly SceneObject _foodBowl = new("bowl"), _foodView = new("food"), _goldenFoodView = new("goldenFood");
    SceneObject? _variant;
    FBXAnimationController? _controller;
    AnimalFollowAnimation? _followAnimatorController;
    bool _isActiveTool;

    /// <param name="animalVariations">The names of the animals' models, which differ between neighbouring slots.</param>
    public AnimalSlotView(string[] animalVariations)
    {
        _animalVariations = animalVariations;
        _foodView.Active = _goldenFoodView.Active = false;
        Children = [_foodBowl, _foodView, _goldenFoodView];
    }

    public enum AnimationState
    {
        @default = 0,
        working = 1,
        done = 2,
        working_vip = 3,
    }

    public int SlotId { get; private set; }

    public RecipeHostAnimals? Host { get; private set; }

    public bool NeedToBuy => Host != null && SlotId >= Host.slotCount;

    /// <summary>The names of the models for the bowl, the normal feed and the golden feed. The last one includes its own bowl.</summary>
    protected virtual (string Bowl, string Plain, string Golden) Food => ("foodBowl", "feed", "goldenFeed");

    /// <summary>Returns the position at which an animal can eat from a bowl at the origin.</summary>
    public static Vector3 GetEatingPosition(Model model) => new(0, 0, -.9f * model.Bounds.Min.Z);

    public async Task SetData(RecipeHostAnimals host, int slotId)
    {
        (Host, SlotId) = (host, slotId);
        Object.Name = $"slot #{slotId}";
        if (_variant == null && !NeedToBuy)
            await LoadAnimal(_animalVariations[slotId % _animalVariations.Length]);
        UpdateState();
    }

    public void UpdateState()
    {
        if (Host is not { } host || IsDestroyed)
            return;
        _variant.Alive()?.Active = !NeedToBuy;
        if (NeedToBuy)
            return;
        var recipe = host.RecipeFromSlot(SlotId);
        SetRecipeState(recipe, recipe != null && host.IsFinishSlot(SlotId));
    }

    /// <summary>Shows whether the animal is hungry, eating or finished, even if the profile doesn't contain that state yet.</summary>
    public void SetRecipeState(RecipeData? recipe, bool isFinished = false)
    {
        bool isWorking = recipe != null && !isFinished, isGolden = recipe?.IsGoldenFeed == true;
        UpdateFoodState(isWorking, isGolden);
        PlayAnimation(
            recipe == null ? AnimationState.@default
                : isFinished ? AnimationState.done
                : isGolden ? AnimationState.working_vip
                : AnimationState.working);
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

    void UpdateFoodState(bool isWorking, bool isGolden)
    {
        _foodView.Active = isWorking && !isGolden;
        _goldenFoodView.Active = isWorking && isGolden;
        _foodBowl.Active = !_goldenFoodView.Active;
    }

    /// <summary>Plays an animation from a random moment on, so that the animals don't all move in step.</summary>
    void PlayAnimation(AnimationState state)
    {
        if (state == AnimationState.working_vip && _controller?.FindState(state.ToString()) == null)
            state = AnimationState.working;
        AnimationChanged(state);
        _controller?.Play(state.ToString(), MathUtils.Random(10));
        _followAnimatorController?.IsAnimationEnabled = state == AnimationState.@default;
    }

    async Task LoadAnimal(string name)
    {
        _variant = Object.AddChild(new SceneObject(name));
        var model = await App.Assets.LoadAsync<Model>(name);
        var food = await Task.WhenAll(App.Assets.BuildAsync(Food.Plain), App.Assets.BuildAsync(Food.Golden), App.Assets.BuildAsync(Food.Bowl));
        if (IsDestroyed)
            return;
        _variant.Position = GetEatingPosition(model);
        _foodView.AddChild(food[0]);
        _goldenFoodView.AddChild(food[1]);
        _foodBowl.AddChild(food[2]);
        foreach (var meal in food)
            FBXAnimationController.AddTo(meal);
        var animal = _variant.AddChild(model.Build());
        _controller = FBXAnimationController.AddTo(animal);
        if (_controller != null && animal.GetBelow<ModelParts>(inactive: true)!.Find("head") is { } head)
            _followAnimatorController = animal.Add(new AnimalFollowAnimation { animator = _controller, headBone = head, Enabled = _isActiveTool });
        OnLoaded(_variant);
    }
}
