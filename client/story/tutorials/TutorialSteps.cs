using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Network;
using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>What tutorials mostly consist of.</summary>
public static class TutorialSteps
{
    /// <summary>Nothing at all: what only has to count as seen.</summary>
    public static Task Empty() => Task.CompletedTask;

    /// <summary>Until the player clicks anywhere.</summary>
    /// <param name="allow">The click also does what it usually does.</param>
    public static ITutorialStep AnyTap(bool allow = false) => TutorialStep.Start().FinishOnAnyTap(allow);

    /// <summary>Until it holds. It is asked at once, and then every frame.</summary>
    public static ITutorialStep Condition(Func<bool> condition) => TutorialStep.Start().AddFinishCondition(condition);

    /// <summary>At most for so long, in game time.</summary>
    public static ITutorialStep Condition(Func<bool> condition, Duration duration)
    {
        var end = Timestamp.Now + duration;
        return Condition(() => condition() || end.Passed);
    }

    /// <summary>The player clicks just this.</summary>
    public static ITutorialStep ForceClickUI(SceneObject target, bool addArrow = true, Pivot? pivot = null, bool animate = true) => TutorialStep.Start()
        .AllowUIObject(target, addArrow, pivot, animate)
        .KeepInReach(target.GetAbove<UIScreen>())
        .FilterUIEvents((what, _) => what == TutorialStep.Event.UIPointerClick ? TutorialStep.Result.AllowAndFinish : TutorialStep.Result.Allow);

    /// <summary>The player clicks one of the allowed things that pass the test.</summary>
    public static ITutorialStep FilterUIClick(Predicate<SceneObject> predicate) => TutorialStep.Start().FilterUIEvents((what, e) =>
        e.Pressed is not { } pressed || !predicate(pressed) ? TutorialStep.Result.Deny
        : what == TutorialStep.Event.UIPointerClick ? TutorialStep.Result.AllowAndFinish : TutorialStep.Result.Allow);

    /// <summary>For a step in which the player sweeps over what is allowed: clicks do nothing.</summary>
    public static TutorialStep.Result OnlyDrags(TutorialStep.Event what, PointerEvent _) =>
        (what & TutorialStep.Event.UIAllDrags) != 0 ? TutorialStep.Result.Allow : TutorialStep.Result.Deny;

    /// <summary>The player may only tap such things in the world.</summary>
    /// <param name="predicate">Which ones.</param>
    /// <param name="finish">The tap ends the step.</param>
    public static ITutorialStep ForceTapWorld(Predicate<IDefaultTapHandler> predicate, bool finish = true) => TutorialStep.Start().FilterWorldEvents((what, target) =>
        what == TutorialStep.Event.WorldObjectLongTap || !predicate(target) ? TutorialStep.Result.Deny
        : what == TutorialStep.Event.WorldObjectTap && finish ? TutorialStep.Result.AllowAndFinish : TutorialStep.Result.Allow);

    /// <summary>The player may only tap this in the world, or the sign over it.</summary>
    /// <param name="target">What is tapped.</param>
    /// <param name="finish">The tap ends the step.</param>
    /// <param name="pivot">Where the arrow ends.</param>
    /// <param name="addArrow">Points at it.</param>
    public static ITutorialStep ForceTapWorld(EntityBehaviour target, bool finish = true, Pivot? pivot = null, bool addArrow = true) =>
        ForceTapWorld([target], finish, pivot, addArrow);

    /// <summary>The same for any of several. The arrow points at the first.</summary>
    public static ITutorialStep ForceTapWorld(IReadOnlyList<EntityBehaviour> targets, bool finish = true, Pivot? pivot = null, bool addArrow = true)
    {
        var step = ForceTapWorld(targets.Contains, finish).FilterUIEvents((what, e) =>
            finish && what == TutorialStep.Event.UIPointerClick && e.Pressed is { } sign && targets.Any(target => target.ui.Contains(sign)) ? TutorialStep.Result.AllowAndFinish : TutorialStep.Result.Allow);
        for (int i = 0; i < targets.Count; i++)
            step.AllowUIObject(targets[i], addArrow && i == 0, pivot);
        // What the player clicked before may open on the way there. Where the step goes on after the tap, that opens something itself.
        return finish ? step.KeepInReach(MainScreen.Instance) : step;
    }

    /// <summary>Until the server has got all that the player has done.</summary>
    public static ITutorialStep WaitForAllServerRequests() => Condition(() => Connection.Current is not { HasIncomplete: true });

    /// <summary>Lets the player use the screen until it has closed.</summary>
    public static ITutorialStep AllowScreen(UIScreen screen) => TutorialStep.Start().UnlockScreen().AddFinishCondition(() => !ScreenController.Instance.HasInStack(screen));

    /// <summary>The same for the top screen.</summary>
    public static ITutorialStep AllowScreen<T>() where T : UIScreen => ScreenController.Instance.GetTopScreen<T>() is { } screen
        ? AllowScreen(screen)
        : throw new AbortTutorialException($"Top screen is not {typeof(T).Name}");

    /// <summary>Lets the player use the screen in the middle of a tutorial. Ends when it has closed.</summary>
    public static async Task AllowInTutorial<TScreen>(this Task<TScreen> opening) where TScreen : UIScreen => await AllowScreen(await opening);

    /// <summary>Somebody comes to it and explains it. They stay.</summary>
    public static async Task MoveToCharacterAnyTap(CharacterData character, SceneObject target, LString text, Pivot? characterPivot = null, Pivot? textPivot = null, CharacterAnimType? animation = null)
    {
        await TutorialHelpers.MoveToCharacter(character, target, characterPivot, animation);
        await AnyTap().ShowText(text, character, textPivot);
    }

    /// <summary>Somebody comes to it, and the player taps it.</summary>
    public static Task MoveToCharacterEntityTap(CharacterData character, EntityBehaviour target, LString text, Pivot? characterPivot = null, Pivot? textPivot = null, Pivot? arrowPivot = null, CharacterAnimType? animation = null, string? label = null) =>
        MoveToCharacterEntitiesTap(character, [target], text, characterPivot, textPivot, arrowPivot, animation, label);

    /// <summary>The same for any of them. They are all lit.</summary>
    public static async Task MoveToCharacterEntitiesTap(CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString text, Pivot? characterPivot = null, Pivot? textPivot = null, Pivot? arrowPivot = null, CharacterAnimType? animation = null, string? label = null)
    {
        await TutorialHelpers.MoveToCharacter(character, targets[0], characterPivot, animation);
        await ForceTapWorld(targets, pivot: arrowPivot).ShowText(text, character, textPivot).Track(label ?? "");
        TutorialBehaviour.Instance.DestroyCharacter(character);
    }

    /// <summary>The player taps one of them, which opens a screen. A tap may count for nothing while something still moves, so only the screen itself ends the step.</summary>
    /// <param name="targets">What is tapped.</param>
    /// <param name="text">What is said.</param>
    /// <param name="character">By whom.</param>
    /// <param name="arrowPivot">Where the arrow ends.</param>
    /// <param name="label">For statistics.</param>
    /// <param name="mentioned">What else the words are about.</param>
    public static async Task<T> ForceOpen<T>(IReadOnlyList<EntityBehaviour> targets, LString text, CharacterData character, Pivot? arrowPivot = null, string label = "", SceneObject? mentioned = null) where T : UIScreen
    {
        Prepare<T>();
        await ForceTapWorld(targets, finish: false, arrowPivot).AddFinishCondition(() => ScreenController.Instance.IsScreen<T>()).Light(mentioned).ShowText(text, character).Track(label);
        return await TutorialHelpers.WaitForScreen<T>(active: true);
    }

    /// <summary>The same, while somebody stands there.</summary>
    public static async Task<T> MoveToCharacterOpen<T>(CharacterData character, IReadOnlyList<EntityBehaviour> targets, LString text, Pivot characterPivot, Pivot? arrowPivot = null, string label = "") where T : UIScreen
    {
        await TutorialHelpers.MoveToCharacter(character, targets[0], characterPivot, CharacterAnimType.Greeting);
        var screen = await ForceOpen<T>(targets, text, character, arrowPivot, label);
        TutorialBehaviour.Instance.DestroyCharacter(character);
        return screen;
    }

    /// <summary>It is built while the player reads, and opens at once then.</summary>
    static void Prepare<T>() where T : UIScreen => ScreenController.Instance.PreloadScreens(typeof(T)).Forget();

    /// <summary>What closes the screen.</summary>
    public static SceneObject? GetCross(UIScreen screen)
    {
        foreach (var button in screen.Object.AllBelow<RoundButton>())
            if (button.Glyph == "close")
                return button;
        return screen.Object.GetBelow<CloseScreenButton>() is { } cross ? cross.Object : null;
    }

    /// <summary>Ends when the screen has closed. What lies over it is the player's to close: a full barn, or an offer of what is missing.</summary>
    public static async Task Close(UIScreen screen)
    {
        while (ScreenController.Instance is var screens && screens.HasInStack(screen) && screens.Peek() is { } top)
        {
            if (top != screen)
            {
                await AllowScreen(top);
                continue;
            }
            screen.Close();
            // Something may open over it just then.
            await Wait.Until(() => screens.Peek() != screen);
        }
        await screen;
    }

    /// <summary>For the hand that carries it.</summary>
    public static Sprite? GetPicture(ItemData item) => App.Assets.Find<Sprite>(item.icon.guid);

    /// <summary>The player opens the shop.</summary>
    /// <param name="page">At which page. A negative one leaves it to the shop.</param>
    /// <param name="subPage">The page below it, or -1.</param>
    /// <param name="active">It must also take input already.</param>
    /// <param name="text">What is said before.</param>
    /// <param name="character">By whom.</param>
    public static async Task<ShopScreen> OpenShop(int page = -1, int subPage = -1, bool active = false, LString? text = null, CharacterData? character = null)
    {
        var main = await TutorialHelpers.WaitForScreen<MainScreen>();
        Prepare<ShopScreen>();
        main.ShopButton.ScreenData = page < 0 ? null : new(page, subPage);
        try
        {
            await ForceClickUI(main.ShopButton).ShowText(text, character).Track("Open shop");
        }
        catch
        {
            // Who leaves the lesson finds the shop as usual.
            main.ShopButton.ScreenData = null;
            throw;
        }
        return await TutorialHelpers.WaitForScreen<ShopScreen>(active);
    }

    /// <summary>The player opens the shop where it sells something.</summary>
    /// <returns>The card of it.</returns>
    public static async Task<ShopEntityItemView> OpenShop(PlayerEntityData wanted, LString? text = null, CharacterData? character = null)
    {
        ShopData.Instance.GetPageWithItem<ShopEntityItemData>(offer => wanted.Equals(offer.EntityData), out int page, out int subPage);
        if (page < 0)
            throw new AbortTutorialException("No entity in shop");
        var shop = await OpenShop(page, subPage, active: true, text, character);
        return shop.GetItemView(card => card.PlayerData == wanted) ?? throw new AbortTutorialException("No view for entity in shop");
    }

    /// <summary>The player buys something and gives it its place.</summary>
    /// <param name="wanted">What is bought.</param>
    /// <param name="character">Who says the texts.</param>
    /// <param name="openShopText">Before the shop is open.</param>
    /// <param name="dragItemText">In the shop.</param>
    /// <param name="dropItemText">On the farm.</param>
    public static async Task<T?> SpawnFromShop<T>(PlayerEntityData wanted, CharacterData? character = null, LString? openShopText = null, LString? dragItemText = null, LString? dropItemText = null) where T : PlayerEntityBehaviour
    {
        var card = await OpenShop(wanted, openShopText, character);
        var tool = MainScreen.Instance!.EditTool;
        // Sideways: a list that scrolls would follow a drag that goes up.
        var place = new Vector3(card.Rect.ScreenAt(.5f, .5f), 0);
        var wayOut = new Vector3(card.Rect.ScreenAt(1.4f, .8f), 0);
        await Condition(() => tool.PlayerEntity != null || card.Alive() is not { Object.IsLive: true }).AllowUIObject(card, addArrow: false).ShowText(dragItemText, character).HideTextOnAction()
            .AddHand([place, wayOut], icon: card.Object.GetBelow<HandPreview>()?.preview).Track("Drag shop");
        // The shop has closed already.
        await Condition(() => tool.PlayerEntity != null);

        // There is no way back to the shop, which the button must show.
        using var staying = new ButtonLock(tool.CancelButton).Lock();
        PlayerEntityBehaviour? placed = null;
        var listening = EventManager.Instance.AddHandler<ShopScreen.Spawn>(spawned => placed = spawned.Entity);
        try
        {
            await Condition(() => MainScreen.Instance!.InState(MainScreen.StateType.Default)).UnlockDrag()
                .AllowUIObject(tool.FlipButton, addArrow: false).AllowUIObject(tool.ApplyButton).ShowText(dropItemText, character).Track("Place shop");
            return await TutorialHelpers.WaitWhileReady(() => placed, $"placing {wanted.name}") as T;
        }
        finally
        {
            listening();
        }
    }
}
