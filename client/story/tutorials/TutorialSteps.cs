using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>The steps that most tutorials consist of.</summary>
public static class TutorialSteps
{
    /// <summary>Does nothing. Used for tutorials that are only marked as completed.</summary>
    public static Task Empty() => Task.CompletedTask;

    /// <summary>Waits until the player clicks anywhere.</summary>
    /// <param name="allow">Whether the click also has its usual effect.</param>
    public static ITutorialStep AnyTap(bool allow = false) => TutorialStep.Start().FinishOnAnyTap(allow);

    /// <summary>Waits until a condition is true. It is checked immediately and then in every frame.</summary>
    public static ITutorialStep Condition(Func<bool> condition) => TutorialStep.Start().AddFinishCondition(condition);

    /// <summary>Waits until a condition is true, but not longer than the given game time.</summary>
    public static ITutorialStep Condition(Func<bool> condition, Duration duration)
    {
        var end = Timestamp.Now + duration;
        return Condition(() => condition() || end.Passed);
    }

    /// <summary>Waits until the player clicks an object on a screen. Nothing else can be clicked.</summary>
    public static ITutorialStep ForceClickUI(SceneObject target, bool addArrow = true, Pivot? pivot = null, bool animate = true) => TutorialStep.Start()
        .AllowUIObject(target, addArrow, pivot, animate)
        .KeepInReach(target.GetAbove<UIScreen>())
        .FilterUIEvents((what, _) => what == TutorialStep.Event.UIPointerClick ? TutorialStep.Result.AllowAndFinish : TutorialStep.Result.Allow);

    /// <summary>Waits until the player clicks an object that passes the test. Also allow the object with <see cref="ITutorialStep.AllowUIObject"/>.</summary>
    public static ITutorialStep FilterUIClick(Predicate<SceneObject> predicate) => TutorialStep.Start().FilterUIEvents((what, e) =>
        e.Pressed is not { } pressed || !predicate(pressed) ? TutorialStep.Result.Deny
        : what == TutorialStep.Event.UIPointerClick ? TutorialStep.Result.AllowAndFinish : TutorialStep.Result.Allow);

    /// <summary>A filter for pointer events that allows dragging, but no clicks.</summary>
    public static TutorialStep.Result OnlyDrags(TutorialStep.Event what, PointerEvent _) =>
        (what & TutorialStep.Event.UIAllDrags) != 0 ? TutorialStep.Result.Allow : TutorialStep.Result.Deny;

    /// <summary>Lets the player tap only certain objects in the world.</summary>
    public static ITutorialStep ForceTapWorld(Predicate<IDefaultTapHandler> predicate, bool finish = true) =>
        TutorialStep.Start().FilterWorldEvents((what, target) =>
            what == TutorialStep.Event.WorldObjectLongTap || !predicate(target) ? TutorialStep.Result.Deny
            : what == TutorialStep.Event.WorldObjectTap && finish ? TutorialStep.Result.AllowAndFinish : TutorialStep.Result.Allow);

    /// <summary>Lets the player tap only one entity, or a sign above it.</summary>
    public static ITutorialStep ForceTapWorld(EntityBehaviour target, bool finish = true, Pivot? pivot = null, bool addArrow = true) =>
        ForceTapWorld([target], finish, pivot, addArrow);

    /// <summary>Lets the player tap only these entities, or the signs above them. The arrow points at the first one.</summary>
    public static ITutorialStep ForceTapWorld(IReadOnlyList<EntityBehaviour> targets, bool finish = true, Pivot? pivot = null, bool addArrow = true)
    {
        var step = ForceTapWorld(targets.Contains, finish).FilterUIEvents((what, e) =>
            finish && what == TutorialStep.Event.UIPointerClick && e.Pressed is { } sign && targets.Any(target => target.ui.Contains(sign))
                ? TutorialStep.Result.AllowAndFinish
                : TutorialStep.Result.Allow);
        for (int i = 0; i < targets.Count; i++)
            step.AllowUIObject(targets[i], addArrow && i == 0, pivot);
        // Don't close other screens if finish is false: the step may wait for a screen that the tap opens.
        return finish ? step.KeepInReach(MainScreen.Instance) : step;
    }

    /// <summary>Waits until all requests have been sent to the server. Responses may still be missing: HasIncomplete counts only unsent requests.</summary>
    public static ITutorialStep WaitForAllServerRequests() => Condition(() => Connection.Current is not { HasIncomplete: true });

    /// <summary>Lets the player use this screen and everything else until it has closed.</summary>
    public static ITutorialStep AllowScreen(UIScreen screen) =>
        TutorialStep.Start().UnlockScreen().AddFinishCondition(() => !ScreenController.Instance.HasInStack(screen));

    /// <summary>Lets the player use everything until the top screen closes. Aborts the tutorial if the top screen isn't a <typeparamref name="T"/>.</summary>
    public static ITutorialStep AllowScreen<T>() where T : UIScreen => ScreenController.Instance.GetTopScreen<T>() is { } screen
        ? AllowScreen(screen)
        : throw new AbortTutorialException($"Top screen is not {typeof(T).Name}");

    /// <summary>Lets the player use a screen that is being opened, and waits until it has closed.</summary>
    public static async Task AllowInTutorial<TScreen>(this Task<TScreen> opening) where TScreen : UIScreen => await AllowScreen(await opening);

    /// <summary>Moves the character to the target, shows the text and waits for a click. The character stays.</summary>
    public static async Task MoveToCharacterAnyTap(
        CharacterData character, SceneObject target, LString text, Pivot? characterPivot = null, Pivot? textPivot = null, CharacterAnimType? animation = null)
    {
        await TutorialHelpers.MoveToCharacter(character, target, characterPivot, animation);
        await AnyTap().ShowText(text, character, textPivot);
    }

    /// <summary>Moves the character to an entity, shows the text and waits until the player taps the entity. Then the character disappears.</summary>
    public static Task MoveToCharacterEntityTap(
        CharacterData character, EntityBehaviour target, LString text, Pivot? characterPivot = null, Pivot? textPivot = null,
        Pivot? arrowPivot = null, CharacterAnimType? animation = null, string label = "") =>
        MoveToCharacterEntitiesTap(character, [target], text, characterPivot, textPivot, arrowPivot, animation, label);

    /// <summary>Moves the character to the first entity, shows the text and waits for a tap on one of the entities. Then the character disappears.</summary>
    public static async Task MoveToCharacterEntitiesTap(
        CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString text, Pivot? characterPivot = null, Pivot? textPivot = null,
        Pivot? arrowPivot = null, CharacterAnimType? animation = null, string label = "")
    {
        await TutorialHelpers.MoveToCharacter(character, targets[0], characterPivot, animation);
        await ForceTapWorld(targets, pivot: arrowPivot).ShowText(text, character, textPivot).Track(label);
        TutorialBehaviour.Instance.DestroyCharacter(character);
    }

    /// <summary>Waits until the player has opened a screen by tapping one of the entities.</summary>
    /// <remarks>A tap may have no effect, for example during an animation, so only the open screen ends the step.</remarks>
    /// <param name="mentioned">Another object to highlight, for example because the text mentions it.</param>
    public static async Task<T> ForceOpen<T>(
        IReadOnlyList<EntityBehaviour> targets, LString text, CharacterData character, Pivot? arrowPivot = null, string label = "",
        SceneObject? mentioned = null) where T : UIScreen
    {
        Prepare<T>();
        await ForceTapWorld(targets, finish: false, arrowPivot)
            .AddFinishCondition(() => ScreenController.Instance.IsScreen<T>())
            .Highlight(mentioned)
            .ShowText(text, character)
            .Track(label);
        return await TutorialHelpers.WaitForScreen<T>(active: true);
    }

    /// <summary>Moves the character to the first entity, and waits until a tap on one of the entities opens a screen. Then the character disappears.</summary>
    public static async Task<T> MoveToCharacterOpen<T>(
        CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString text, Pivot characterPivot, Pivot? arrowPivot = null, string label = "")
        where T : UIScreen
    {
        await TutorialHelpers.MoveToCharacter(character, targets[0], characterPivot, CharacterAnimType.Greeting);
        var screen = await ForceOpen<T>(targets, text, character, arrowPivot, label);
        TutorialBehaviour.Instance.DestroyCharacter(character);
        return screen;
    }

    /// <summary>Creates a screen while the player is reading, so that it opens without a delay.</summary>
    static void Prepare<T>() where T : UIScreen => ScreenController.Instance.PreloadScreens(typeof(T)).Forget();

    /// <summary>Returns the close button of a screen, or null if the screen has none.</summary>
    public static SceneObject? GetCross(UIScreen screen) => Array.Find(screen.Object.AllBelow<RoundButton>().ToArray(), button => button.IsCross)?.Object;

    /// <summary>Closes a screen. If others are open above it, such as an offer of missing items, waits until the player has closed them.</summary>
    public static async Task Close(UIScreen screen)
    {
        while (ScreenController.Instance is var screens && screens.HasInStack(screen) && screens.Peek() is { } top)
        {
            if (top == screen)
            {
                screen.Close();
                // Don't wait for this screen to close: another one may open above it at the same moment, and the player has to close that first.
                await Wait.Until(() => screens.Peek() != screen);
            }
            else
                await AllowScreen(top);
        }
        await screen;
    }

    /// <summary>Returns the picture of an item, for <see cref="ITutorialStep.AddHand(IEnumerable{SceneObject}, Sprite, bool)"/>.</summary>
    public static Sprite? GetPicture(ItemData item) => App.Assets.Find<Sprite>(item.icon.guid);

    /// <param name="page">The index of the page to show. If it is negative, the shop chooses the page.</param>
    /// <param name="active">Whether to wait until the shop also accepts clicks.</param>
    public static async Task<ShopScreen> OpenShop(int page = -1, int subPage = -1, bool active = false, LString? text = null, CharacterData? character = null)
    {
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        Prepare<ShopScreen>();
        main.ShopButton.ScreenData = page < 0 ? null : new(page, subPage);
        try
        {
            await ForceClickUI(main.ShopButton).ShowText(text, character).Track("Open shop");
        }
        finally
        {
            // After an aborted tutorial, the button opens the shop as usual. After a click, the button has already used the data.
            main.ShopButton.ScreenData = null;
        }
        return await TutorialHelpers.WaitForScreen<ShopScreen>(active);
    }

    /// <summary>Waits until the player has opened the shop, on the page where an entity is sold.</summary>
    public static async Task<ShopEntityItemView> OpenShop(PlayerEntityData wanted, LString? text = null, CharacterData? character = null)
    {
        ShopData.Instance.GetPageWithItem<ShopEntityItemData>(offer => wanted.Equals(offer.EntityData), out int page, out int subPage);
        if (page < 0)
            throw new AbortTutorialException("No entity in shop");
        var shop = await OpenShop(page, subPage, active: true, text, character);
        return shop.GetItemView(card => card.PlayerData == wanted) ?? throw new AbortTutorialException("No view for entity in shop");
    }

    /// <summary>Waits until the player has bought something in the shop and placed it on the farm.</summary>
    public static async Task<T?> SpawnFromShop<T>(
        PlayerEntityData wanted, CharacterData? character = null, LString? openShopText = null, LString? dragItemText = null, LString? dropItemText = null)
        where T : PlayerEntityBehaviour
    {
        var card = await OpenShop(wanted, openShopText, character);
        await DragOutOfShop(card, dragItemText, character);
        return await PlaceOnFarm($"placing {wanted.name}", dropItemText, character) as T;
    }

    static async Task DragOutOfShop(ShopEntityItemView card, LString? text, CharacterData? character)
    {
        var tool = MainScreen.Instance!.EditTool;
        // The hand moves sideways, because outside of tutorials, dragging a card up or down scrolls the list.
        var position = new Vector3(card.Rect.ScreenAt(.5f, .5f), 0);
        var wayOut = new Vector3(card.Rect.ScreenAt(1.4f, .8f), 0);
        await Condition(() => tool.PlayerEntity != null || card.Alive() is not { Object.IsLive: true })
            .AllowUIObject(card, addArrow: false)
            .ShowText(text, character)
            .HideTextOnAction()
            .AddHand([position, wayOut], icon: card.Object.GetBelow<HandPreview>()?.preview)
            .Track("Drag shop");
        // The shop closes a moment before the entity appears on the farm.
        await Condition(() => tool.PlayerEntity != null);
    }

    static async Task<PlayerEntityBehaviour> PlaceOnFarm(string log, LString? text, CharacterData? character)
    {
        var tool = MainScreen.Instance!.EditTool;
        // The player can't cancel the purchase during the tutorial, so the button is disabled.
        using var staying = new ButtonLock(tool.CancelButton).Lock();
        PlayerEntityBehaviour? placed = null;
        using var listening = new Finally(EventManager.Instance.AddHandler<ShopScreen.Spawn>(spawned => placed = spawned.Entity));
        await Condition(() => MainScreen.Instance!.InState(MainScreen.StateType.Default)).UnlockDrag()
            .AllowUIObject(tool.FlipButton, addArrow: false).AllowUIObject(tool.ApplyButton).ShowText(text, character).Track("Place shop");
        return await TutorialHelpers.WaitWhileReady(() => placed, log);
    }
}
