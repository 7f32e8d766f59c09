using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A building that runs recipes. It shows the state of its <see cref="RecipeHost"/> in the profile.</summary>
public abstract class ProductionEntityBehaviour : BuildingEntityBehaviour, ICollectionChangedHandler
{
    DoneEffect? _doneEffect;
    Timer? _nextUpdate;

    public override bool Flip
    {
        get => base.Flip;
        set
        {
            base.Flip = value;
            TurnDoneEffect();
        }
    }

    /// <summary>The production of this building in the profile, or null if the building isn't finished.</summary>
    public virtual RecipeHost? Recipes => RecipesHost<RecipeHost>();

    static Modules.Recipes Module => Modules.Recipes.InstanceReadonly;

    public static bool CanSpeedup(RecipeHostSingle? host) => host is { IsEmpty: false, Finished: false };

    /// <summary>Lets the player pay to finish the running recipe (with diamonds) or to shorten it (with items such as compost).</summary>
    /// <param name="cost">The items with which the player pays, or null for diamonds.</param>
    /// <returns>False if no recipe is running, or if the player can't or doesn't want to pay.</returns>
    public async Task<bool> TrySpeedupSingle(ItemStack[]? cost = null)
    {
        if (Recipes is not RecipeHostSingle host || !CanSpeedup(host))
            return false;
        using var busy = Lock();
        var finish = host.FinishTime;
        var request = new Modules.Recipes.SpeedupRecipe { building = SceneId, cash = -1 };
        bool isPaid = await (cost != null
            ? UserGlobal.SendRequestIfEnough(cost, request, LocationType.Recipe, finish)
            : UserGlobal.SendRequestIfEnough(SharedUtils.GetSpeedupCashCost(finish), request, LocationType.Recipe, finish));
        if (!isPaid)
            return false;
        OnSingleSpeedup();
        if (host.Finished)
            AutoScreenSystem.TryShowScreens().Forget();
        return true;
    }

    /// <summary>Finishes the running recipes of several buildings with one payment in diamonds.</summary>
    /// <returns>False if no recipe is running, or if the player can't or doesn't want to pay.</returns>
    public static async Task<bool> SpeedupMultiple(IEnumerable<ProductionEntityBehaviour> entities)
    {
        ProductionEntityBehaviour[] waiting = [.. entities.Where(entity => CanSpeedup(entity.Recipes as RecipeHostSingle))];
        var request = new Modules.Recipes.SpeedupRecipes();
        int total = 0;
        foreach (var entity in waiting)
        {
            int price = SharedUtils.GetSpeedupCashCost(entity.Recipes!.FinishTime);
            request.Add(entity.SceneId, price);
            total += price;
        }
        if (waiting.Length == 0)
            return false;
        LockInstance[] locks = [.. waiting.Select(entity => entity.Lock())];
        try
        {
            if (!await UserGlobal.SendRequestIfEnough(total, request, LocationType.Recipe))
                return false;
        }
        finally
        {
            foreach (var taken in locks)
                taken.Dispose();
        }
        foreach (var entity in waiting)
            entity.OnSingleSpeedup();
        AutoScreenSystem.TryShowScreens().Forget();
        return true;
    }

    public abstract void UpdateRecipes();

    /// <summary>Shows a change of a slot before the profile contains it, such as a crop that the player has just sown.</summary>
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
    protected T? RecipesHost<T>() where T : RecipeHost => IsBuilt ? Module.buildings[SceneId] as T : null;

    protected override void OnBuilt()
    {
        var buildings = Module.buildings;
        buildings.AddListener(SceneId, this);
        Own(() => buildings.RemoveListener(SceneId, this));
        OnRecipesChanged();
    }

    protected override void OnDespawn()
    {
        _nextUpdate?.Stop();
        base.OnDespawn();
    }

    /// <summary>Calls <see cref="UpdateRecipes"/> again at this time, if it is in the future.</summary>
    protected void UpdateAgainAt(Timestamp time) => Timer.SetTimeout(ref _nextUpdate, UpdateRecipes, time.IsActive ? time : null);

    /// <summary>Called when the player has paid to speed up the running recipe.</summary>
    protected virtual void OnSingleSpeedup() { }

    /// <summary>Shows the sign for an idle building, a rising letter Z, while the building is unlocked and contains no recipe.</summary>
    protected void UpdateDoneEffect()
    {
        bool isIdle = Unlocked && Recipes is { IsEmpty: true, Finished: false };
        if (isIdle)
            _doneEffect ??= Object.AddChild(new DoneEffect { Object = { Position = new(0, Data.height + .5f, 0) } });
        _doneEffect?.Object.Active = isIdle;
        TurnDoneEffect();
    }

    /// <summary>Shows the remaining time until the next product is ready. Returns null if nothing is being produced.</summary>
    /// <param name="autoHide">Whether the tooltip closes when the player presses something else.</param>
    protected SpeedupTooltip? ShowSpeedupTooltip(bool autoHide = true)
    {
        if (FindRunning() is not { } recipe)
            return null;
        return SpeedupTooltip.Show(this, Data.height, recipe.rewards[0].GetIcon(), recipe.rewards[0].item!.caption,
            () => FindRunning() == null ? null : (Recipes!.FinishTime, Recipes is RecipeHostSingle single ? single.Duration : recipe.duration),
            // The tooltip of a building with several slots has no speed-up button, because the building's panel has one for each slot.
            Recipes is RecipeHostSingle ? new SingleSpeedup(this) : null, autoHide);
    }

    /// <summary>Called when the player clicks the button for speeding up in the building's tooltip. Returns whether the player has paid.</summary>
    protected virtual Task<bool> SpeedupFromTooltip() => TrySpeedupSingle();

    /// <summary>Turns the sign for an idle building towards the camera, even if the building itself is turned.</summary>
    void TurnDoneEffect() => _doneEffect?.Object.WorldRotation = Quaternion.Identity;

    void OnRecipesChanged()
    {
        if (IsBuilt && !IsDestroyed)
            UpdateRecipes();
    }

    RecipeData? FindRunning() => Recipes switch
    {
        RecipeHostAnimals pen => pen.ActiveSlots.Where(slot => !pen.IsFinishedSlot(slot)).Select(slot => pen.data[slot.recipe]).FirstOrDefault(),
        { IsEmpty: false, Finished: false } host => host.RecipeFromSlot(0),
        _ => null,
    };

    sealed class SingleSpeedup(ProductionEntityBehaviour entity) : ISpeedable
    {
        public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(entity.Recipes!.FinishTime);

        public Task<bool> DoSpeedup() => entity.SpeedupFromTooltip();
    }
}
