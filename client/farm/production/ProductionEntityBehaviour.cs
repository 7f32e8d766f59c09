namespace Corvane.Farm;

/// <summary>A building that runs recipes. It shows the state of its <see cref="RecipeHost"/> in the profile.</summary>
/// <remarks>The other part lets the player pay to speed up a recipe.</remarks>
public abstract partial class ProductionEntityBehaviour : BuildingEntityBehaviour, ICollectionChangedHandler
{
    Timer? _nextUpdate;

    /// <summary>The sign for an idle building, a rising letter Z. Null until it is needed for the first time.</summary>
    IdleEffect? _doneEffect;

    /// <summary>The production of this building in the profile, or null if the building isn't finished.</summary>
    public virtual RecipeHost? Recipes => RecipesHost<RecipeHost>();

    public override bool Flip
    {
        get => base.Flip;
        set
        {
            base.Flip = value;
            TurnIdleEffect();
        }
    }

    /// <summary>Shows the profile's recipes. Called when the building is ready, after changes, and at the time given to <see cref="UpdateAgainAt"/>.</summary>
    public abstract void UpdateRecipes();

    /// <summary>Shows a change of a slot before the profile contains it, such as a crop that the player has just sown.</summary>
    /// <param name="recipe">The recipe that the slot will contain, or null if it will be empty.</param>
    /// <param name="force">Whether to show the change without animation.</param>
    public virtual void SetRecipeState(RecipeData? recipe, int slot, bool force = false) { }

    /// <summary>Shows the recipes in the profile again. Undoes the changes that <see cref="SetRecipeState"/> has shown.</summary>
    public void ResetRecipeState() => OnRecipesChanged();

    /// <summary>Plays the sound of a click on the building. Some buildings have another sound while they contain a recipe.</summary>
    public override void OnTapSound()
    {
        if (Recipes is { IsEmpty: false } && Data.sounds?.tapProductEvent is { asset.guid: not "" } working)
            working.PlayOnceInDefault();
        else
            base.OnTapSound();
    }

    /// <summary>Plays the sound for collecting the product in a slot. Must be called while the profile still contains the product.</summary>
    public void PlayCollectRecipeSound(int slot) => (Recipes?.RecipeFromSlot(slot)?.sounds?.collectRecipeEvent ?? SoundConfig.C.harvest).PlayOnceInDefault();

    void ICollectionChangedHandler.OnCollectionChanged() => OnRecipesChanged();

    /// <summary>Returns the production of this building if it has the given type. Otherwise, or if the building isn't finished, returns null.</summary>
    protected T? RecipesHost<T>() where T : RecipeHost => IsBuilt ? Modules.Recipes.InstanceReadonly.buildings[SceneId] as T : null;

    protected override void OnBuilt()
    {
        var buildings = Modules.Recipes.InstanceReadonly.buildings;
        buildings.AddListener(SceneId, this);
        Own(() => buildings.RemoveListener(SceneId, this));
        OnRecipesChanged();
    }

    protected override void OnDespawn()
    {
        _nextUpdate?.Stop();
        base.OnDespawn();
    }

    /// <summary>Calls <see cref="UpdateRecipes"/> again at this time, if it is in the future. Replaces the previous time.</summary>
    protected void UpdateAgainAt(Timestamp time) => Timer.SetTimeout(ref _nextUpdate, UpdateRecipes, time.IsActive ? time : null);

    /// <summary>Shows the sign for an idle building while the building is unlocked and contains neither a recipe nor a finished product.</summary>
    protected void UpdateIdleEffect()
    {
        bool isIdle = Unlocked && Recipes is { IsEmpty: true, Finished: false };
        if (isIdle)
            _doneEffect ??= Object.AddChild(new IdleEffect { Object = { Position = new(0, Data.height + .5f, 0) } });
        _doneEffect?.Object.Active = isIdle;
        TurnIdleEffect();
    }

    /// <summary>Turns the sign for an idle building towards the camera, even if the building itself is turned.</summary>
    void TurnIdleEffect() => _doneEffect?.Object.WorldRotation = Quaternion.Identity;

    void OnRecipesChanged()
    {
        if (IsBuilt && !IsDestroyed)
            UpdateRecipes();
    }
}
