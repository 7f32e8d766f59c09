using Corvane.Gui;
using Corvane.Gui.World;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>A building that works on recipes: its look follows their host in the profile.</summary>
public abstract class ProductionEntityBehaviour : BuildingEntityBehaviour, ICollectionChangedHandler
{
    DoneEffect? _doneEffect;

    public override bool Flip
    {
        get => base.Flip;
        set
        {
            base.Flip = value;
            TurnDoneEffect();
        }
    }

    /// <summary>What is being made here. Null before it is built.</summary>
    public virtual RecipeHost? Recipes => RecipesHost<RecipeHost>();

    static Modules.Recipes Module => Modules.Recipes.InstanceReadonly;

    /// <summary>Something is being made that the player could have at once.</summary>
    public static bool CanSpeedup(RecipeHostSingle? host) => host is { IsEmpty: false, Finished: false };

    /// <summary>Ends the wait for cash, or shortens it for the things that the building takes.</summary>
    /// <param name="cost">Null pays with cash.</param>
    /// <returns>False when nothing is being made, or the player can't or won't pay.</returns>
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

    /// <summary>Ends all waits with one payment.</summary>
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

    /// <summary>Shows what the host holds now.</summary>
    public abstract void UpdateRecipes();

    /// <summary>Shows a recipe that is about to be started, before anybody knows whether it may.</summary>
    public virtual void SetRecipeState(RecipeData? recipe, int slot, bool force = false) { }

    /// <summary>Drops such a preview.</summary>
    public void ResetRecipeState() => OnRecipesChanged();

    /// <summary>Where something is being made, another sound may fit.</summary>
    public override void OnTapSound()
    {
        if (Recipes is { IsEmpty: false } && Data.sounds?.tapProductEvent is { asset.guid: not "" } working)
            working.PlayOnceInDefault();
        else
            base.OnTapSound();
    }

    /// <summary>To be called while the products are still there.</summary>
    public void PlayCollectRecipeSound(int slot) => (Recipes?.RecipeFromSlot(slot)?.sounds?.collectRecipeEvent ?? SoundConfig.C.harvest).PlayOnceInDefault();

    void ICollectionChangedHandler.OnCollectionChanged() => OnRecipesChanged();

    /// <summary>As the kind of host that the building has.</summary>
    protected T? RecipesHost<T>() where T : RecipeHost => IsBuilt ? Module.buildings[SceneId] as T : null;

    protected override void OnBuilt()
    {
        var buildings = Module.buildings;
        buildings.AddListener(SceneId, this);
        Own(() => buildings.RemoveListener(SceneId, this));
        OnRecipesChanged();
    }

    /// <summary>The player has paid for a shorter wait.</summary>
    protected virtual void OnSingleSpeedup() { }

    /// <summary>A building of the player's sleeps while nothing is made in it and nothing waits there.</summary>
    protected void UpdateDoneEffect()
    {
        bool isIdle = Unlocked && Recipes is { IsEmpty: true, Finished: false };
        if (isIdle)
            _doneEffect ??= Object.AddChild(new DoneEffect { Object = { Position = new(0, Data.height + .5f, 0) } });
        _doneEffect?.Object.Active = isIdle;
        TurnDoneEffect();
    }

    /// <summary>How long the next product still takes.</summary>
    /// <param name="autoHide">It goes when something else is pressed.</param>
    protected SpeedupTooltip? ShowSpeedupTooltip(bool autoHide = true)
    {
        if (FindRunning() is not { } recipe)
            return null;
        return SpeedupTooltip.Show(this, Data.height, recipe.rewards[0].GetIcon(), recipe.rewards[0].item!.caption,
            () => FindRunning() == null ? null : (Recipes!.FinishTime, Recipes is RecipeHostSingle single ? single.Duration : recipe.duration),
            // Only what grows alone can be ended alone.
            Recipes is RecipeHostSingle ? new SingleSpeedup(this) : null, autoHide);
    }

    /// <summary>The player ends the wait from its tooltip.</summary>
    protected virtual Task<bool> SpeedupFromTooltip() => TrySpeedupSingle();

    /// <summary>Its letters look at the player, also over a building that is turned.</summary>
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
