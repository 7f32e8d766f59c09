using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Story;

// Steps in which the player opens the shop, drags something onto the farm and places it there. The character, if there is one, says the texts.
public static partial class TutorialSteps
{
    /// <summary>Waits until the player has bought something in the shop and placed it on the farm.</summary>
    /// <returns>The placed entity, or null if it isn't a <typeparamref name="T"/>.</returns>
    public static async Task<T?> SpawnFromShop<T>(
        PlayerEntityData wanted, CharacterData? character = null, LString? openShopText = null, LString? dragItemText = null, LString? dropItemText = null)
        where T : PlayerEntityBehaviour
    {
        var card = await OpenShop(wanted, openShopText, character);
        await DragOutOfShop(card, dragItemText, character);
        return await PlaceOnFarm(wanted, dropItemText, character) as T;
    }

    /// <summary>Waits until the player has opened the shop, on the page where an entity is sold. Returns the card of the entity.</summary>
    /// <exception cref="AbortTutorialException">The shop doesn't sell the entity.</exception>
    public static async Task<ShopEntityItemView> OpenShop(PlayerEntityData wanted, LString? text = null, CharacterData? character = null)
    {
        ShopData.Instance.GetPageWithItem<ShopEntityItemData>(offer => wanted.Equals(offer.EntityData), out int page, out int subPage);
        if (page < 0)
            throw new AbortTutorialException("No entity in shop");
        var shop = await OpenShop(page, subPage, active: true, text, character);
        return shop.GetItemView(card => card.PlayerData == wanted) ?? throw new AbortTutorialException("No view for entity in shop");
    }

    /// <summary>Waits until the player has opened the shop.</summary>
    /// <param name="page">The index of the page to show, or -1 to let the shop choose it.</param>
    /// <param name="subPage">The index of the subpage to show, or -1 if the page has none.</param>
    /// <param name="active">Whether to wait until the shop also accepts clicks.</param>
    public static async Task<ShopScreen> OpenShop(int page = -1, int subPage = -1, bool active = false, LString? text = null, CharacterData? character = null)
    {
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        // Creates the shop while the player is reading, so that it opens without a delay.
        ScreenController.Instance.PreloadScreens(typeof(ShopScreen)).Forget();
        main.ShopButton.ScreenData = page < 0 ? null : new(page, subPage);
        // After an aborted tutorial, the button opens the shop as usual. After a click, the button has already used the data.
        using (new Finally(() => main.ShopButton.ScreenData = null))
            await ForceClickUI(main.ShopButton).ShowText(text, character).Track("Open shop");
        return await TutorialHelpers.WaitForScreen<ShopScreen>(active);
    }

    /// <summary>Waits until the player has dragged a card out of the shop. The tool for editing the farm then holds the new entity.</summary>
    static async Task DragOutOfShop(ShopEntityItemView card, LString? text, CharacterData? character)
    {
        var tool = MainScreen.Instance!.EditTool;
        // The hand moves sideways, because outside of tutorials, dragging a card up or down scrolls the list.
        Vector3 start = new(card.Rect.ScreenAt(.5f, .5f), 0), end = new(card.Rect.ScreenAt(1.4f, .8f), 0);
        await Condition(() => tool.PlayerEntity != null || card.Alive() is not { Object.IsLive: true })
            .AllowUIObject(card, addArrow: false)
            .ShowText(text, character)
            .HideTextOnAction()
            .AddHand([start, end], icon: card.Object.GetBelow<HandPreview>()?.preview)
            .Track("Drag shop");
        // The shop closes a moment before the entity appears on the farm.
        await Condition(() => tool.PlayerEntity != null);
    }

    /// <summary>Waits until the player has confirmed the position of the new entity on the farm.</summary>
    static async Task<PlayerEntityBehaviour> PlaceOnFarm(PlayerEntityData wanted, LString? text, CharacterData? character)
    {
        var main = MainScreen.Instance!;
        var tool = main.EditTool;
        // The player can't cancel the purchase during the tutorial, so the button is disabled.
        using var staying = new ButtonLock(tool.CancelButton).Lock();
        PlayerEntityBehaviour? placed = null;
        using var listening = new Finally(EventManager.Instance.AddHandler<ShopScreen.Spawn>(spawned => placed = spawned.Entity));
        // The main screen leaves its default state while the player is editing the farm.
        await Condition(() => main.InState(MainScreen.StateType.Default)).UnlockDrag()
            .AllowUIObject(tool.FlipButton, addArrow: false).AllowUIObject(tool.ApplyButton).ShowText(text, character).Track("Place shop");
        // The entity is part of the farm only when it is paid for and loaded.
        return await TutorialHelpers.WaitWhileReady(() => placed, $"placing {wanted.name}");
    }
}
