using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.World;

namespace Corvane.Gui.Farm;

// Offers to finish the product of an eating animal for diamonds. The player also receives it at once, except in the tutorial about the cowshed.
public sealed partial class AnimalsScreen
{
    public AnimalSpeedupTooltip? SpeedupTooltip { get => field.Alive(); private set; }

    void ShowSpeedup(AnimalUIItemView card)
    {
        var offer = new SpeedupOffer(this, card.SlotId, card.Recipe!);
        SpeedupTooltip = AnimalSpeedupTooltip.Show(card, card.Recipe!, offer.GetProgress, offer);
    }

    Timestamp GetFinish(int slot, RecipeData recipe) => Recipes.InstanceReadonly.GetFinishTime(recipe, Host.GetSlot(slot).start);

    /// <summary>Lets the player pay, collects the product, and offers the same for the next animal. Returns whether the player has paid.</summary>
    async Task<bool> OnSpeedUp(int slot, RecipeData recipe)
    {
        if (Locked)
            return false; // The panel is still busy, for example with feeding an animal.
        using var busy = Entity.Lock(); // The pen ignores clicks until the player has received the product.
        int? price = await AskToPay(recipe, GetFinish(slot, recipe));
        // The slot can have changed while the player was deciding.
        if (price is not { } cash || Host.RecipeFromSlot(slot) != recipe)
            return false;
        ItemStack.Cash(cash).AsEnumerable().PlaySpendResources();
        // In the tutorial about the cowshed, the response contains no rewards: the milk stays in its slot, because the player's next step is to collect it.
        var response = await new Recipes.CollectRecipe { building = Entity.SceneId, slot = slot, cash = cash };
        recipe.sounds?.collectRecipeEvent.PlayOnceInUI();
        // The card exists even if the player has closed the panel in the meantime, because the panel stays in memory.
        DropSystem.Drop(response.rewards ?? [], GetView(slot)!.Rect.ScreenAt(.5f, .5f), this, skipWaiting: true);
        AutoScreenSystem.TryShowScreens().Forget();
        TryShowNextSpeedupTooltip(slot);
        return true;
    }

    /// <summary>Returns the price for finishing a product, in diamonds. Null if the player can't finish it or doesn't want to.</summary>
    static async Task<int?> AskToPay(RecipeData recipe, Timestamp finish)
    {
        bool canPay = await UserGlobal.EnsureEnoughCash(SharedUtils.GetSpeedupCashCost(finish), withInventory: true, LocationType.Recipe, finish);
        if (!canPay)
            return null;
        // The price falls while the player is deciding.
        int price = SharedUtils.GetSpeedupCashCost(finish);
        // Players who pay receive the product even if the barn is full. A free one, as in some tutorials or when the time is up, needs space there.
        bool hasRoom = price > 0 || await UserGlobal.EnsureEnoughStorageSpace(recipe.rewards, LocationType.Farm);
        return hasRoom ? price : null;
    }

    /// <summary>Offers to finish the product of another eating animal, so that the player can go on from one to the next.</summary>
    void TryShowNextSpeedupTooltip(int slot)
    {
        SpeedupTooltip.DestroyObject();
        if (Animals.FirstOrDefault(card => card.SlotId != slot && card.IsEating) is { } next)
            ShowSpeedup(next);
    }

    sealed class SpeedupOffer(AnimalsScreen screen, int slot, RecipeData recipe) : ISpeedable
    {
        public int GetSpeedupCost() => SharedUtils.GetSpeedupCashCost(screen.GetFinish(slot, recipe));

        public Task<bool> DoSpeedup() => screen.OnSpeedUp(slot, recipe);

        /// <summary>Returns when the recipe finishes and how long it takes in total. Null if the slot no longer contains it.</summary>
        public (Timestamp, Duration)? GetProgress() => slot < screen.Host.slotCount && screen.Host.RecipeFromSlot(slot) == recipe
            ? (screen.GetFinish(slot, recipe), Recipes.InstanceReadonly.GetDuration(recipe, screen.Host.GetSlot(slot).start))
            : null;
    }
}
