using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Services;
using Corvane.Streets;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Covers the screen during a tutorial. Blocks everything that the current step doesn't allow, and shows its arrows, hands and texts.</summary>
public sealed class TutorialBehaviour : UIComponent, IPointerGate, IUpdate, IDebugWidget
{
    /// <summary>How far the pointer may move between press and release for a click in the world, in pixels.</summary>
    const float ClickReach = 12;

    const float BelowCounters = -140, Side = 32, Gap = 8;

    static readonly Lkey SkipText = "Skip";

    static TutorialBehaviour? s_instance;

    /// <summary>An invisible area in front of all screens that keeps pointers from reaching them.</summary>
    readonly TouchArea _locker = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    readonly TutorialVeil _veil = new();
    readonly Panel _marks = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>The filters for the objects that the player can use. Filters that stay for the whole tutorial come first.</summary>
    readonly List<GraphicsEventInterceptor> _filters = [];

    readonly List<TutorialHand> _activeHands = [];
    readonly List<TutorialArrow> _activeArrows = [];
    readonly List<Tween> _activePulsation = [];
    readonly Dictionary<CharacterData, CharacterBehaviour> _characterByData = [];
    TutorialTextSkin? _shownText;
    bool _finishOnAnyTap, _isBusy;

    /// <summary>Whether the land must ignore presses, because a part of a screen is between it and the pointer.</summary>
    bool _isLandCovered;

    TutorialBehaviour()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Tutorial;
        With = [canvas];
        Children = [_locker, _veil, _marks, .. TextSkins, SkipButton];
        _locker.Object.Active = SkipButton.Object.Active = false;
        SkipButton.Clicked = () =>
        {
            LateClicks.Catch(SkipButton);
            TutorialSystem.Skip();
        };
    }

    public static TutorialBehaviour Instance => s_instance.Alive() ?? (s_instance = App.Scenes.Create("Tutorial").Add(new TutorialBehaviour()));

    /// <summary>Whether the text is hidden while the player is pressing something.</summary>
    public bool HideTextOnAction { get; set; }

    /// <summary>The skins that show the texts of tutorials, one for each <see cref="TutorialTextType"/>.</summary>
    public IReadOnlyList<TutorialTextSkin> TextSkins { get; } =
    [
        new AnchoredPositionTextSkin(),
        new FixedPositionTextSkin { type = TutorialTextType.QuestScenario }
    ];

    /// <summary>The button with which the player skips the tutorial.</summary>
    public BlockButton SkipButton { get; } = new BlockButton(Tone.Milk, radius: 22)
    {
        Glyph = "speedUp",
        FontSize = 30,
        Rect = { Size = new(240, 72) }
    }.Localized(SkipText);

    /// <summary>The objects that the current step highlights.</summary>
    public IReadOnlyList<SceneObject> Targets => _veil.Targets;

    /// <summary>Whether the player can skip the tutorial. True unless a tutorial changes it.</summary>
    public bool CanSkip { get; set; } = true;

    public IReadOnlyList<TutorialHand> Hands => _activeHands;

    public IReadOnlyList<TutorialArrow> Arrows => _activeArrows;

    /// <summary>Whether the current step ends at any click.</summary>
    public bool WaitsForAnyTap => _finishOnAnyTap;

    /// <summary>Removes everything that a step has shown, and forgets what the step allowed.</summary>
    /// <param name="tutorialActive">Whether the tutorial continues. Otherwise, its characters disappear, too, and the player can use everything again.</param>
    public void Clear(bool tutorialActive)
    {
        HideTextOnAction = _finishOnAnyTap = _isBusy = false;
        ClearPulsations();
        _marks.Object.DestroyChildren();
        _activeHands.Clear();
        _activeArrows.Clear();
        _filters.RemoveAll(filter => !filter.IsPinned || !tutorialActive);
        _veil.Clear();
        _shownText?.Close();
        _shownText = null;
        if (!tutorialActive)
        {
            CanSkip = true;
            foreach (var data in _characterByData.Keys.ToArray())
                DestroyCharacter(data);
        }
        LockScreen(tutorialActive);
    }

    /// <summary>Blocks everything that the current step doesn't allow, or stops blocking it.</summary>
    public void LockScreen(bool locked)
    {
        _locker.Object.Active = locked;
        _veil.IsOpen = !locked;
        App.Pointers.Gate = locked ? this : null;
    }

    /// <summary>Lets the player use an object.</summary>
    /// <param name="target">The object. Its descendants can be used, too.</param>
    /// <param name="pinned">Whether the player can use the object until the end of the tutorial, instead of only until the end of the current step.</param>
    public GraphicsEventInterceptor CreateFilter(SceneObject target, bool pinned = false)
    {
        var filter = new GraphicsEventInterceptor(target, pinned);
        _filters.Insert(pinned ? 0 : _filters.Count, filter);
        return filter;
    }

    public GraphicsEventInterceptor? GetFilter(SceneObject target) => _filters.Find(filter => filter.uiTarget == target);

    /// <summary>Highlights an object, and keeps the text away from it.</summary>
    public void Highlight(SceneObject target)
    {
        // Whole screens aren't highlighted.
        if (target.Get<Gui.UIScreen>() == null)
            _veil.Add(target);
    }

    /// <summary>Stops darkening the screen until the end of the step.</summary>
    public void StopDarkening() => _veil.IsClear = true;

    /// <summary>Sets whether the player is pressing something. Hands are hidden during that time, and the text, too, if the step wants that.</summary>
    public void SetUserAction(bool active)
    {
        _isBusy = active;
        foreach (var hand in _activeHands)
            hand.SetUserAction(active);
        if (HideTextOnAction)
            _shownText?.SetActive(!active);
    }

    /// <summary>Prepares the text and the arrows for a step that ends at any click.</summary>
    public void FinishOnAnyTap()
    {
        _finishOnAnyTap = true;
        _shownText?.SetAnyTapActive(true);
        _activeArrows.ForEach(arrow => arrow.SetAnyTapActive(true));
        ClearPulsations();
    }

    public TutorialArrow CreateArrow(SceneObject target, Pivot? pivot = null, bool animate = true)
    {
        var arrow = _marks.Object.AddChild(new TutorialArrow());
        arrow.SetTarget(target, pivot, animate);
        arrow.SetAnyTapActive(_finishOnAnyTap);
        _activeArrows.Add(arrow);
        return arrow;
    }

    public TutorialHand CreateHand(bool hideOnAction = true)
    {
        var hand = _marks.Object.AddChild(new TutorialHand());
        hand.Init(hideOnAction);
        _activeHands.Add(hand);
        return hand;
    }

    public TutorialHand CreateHand(IEnumerable<SceneObject> targets, bool hideOnAction = true)
    {
        var hand = CreateHand(hideOnAction);
        hand.SetTargets(targets);
        return hand;
    }

    public TutorialHand CreateHand(IEnumerable<Vector3> positions, bool sceneSpace, bool hideOnAction = true)
    {
        var hand = CreateHand(hideOnAction);
        hand.SetPositions(positions, sceneSpace);
        return hand;
    }

    public Tween? CreatePulsation(SceneObject? target)
    {
        if (target.Alive() is not { } thing)
            return null;
        var scale = thing.GetRestingScale();
        var pulsation = this.Animate(1, .9f, 1, share => thing.Alive()?.Scale = scale * share, Ease.InOutSine)
            .InRealTime()
            .Repeat(backAndForth: true)
            .OnEnd(_ => thing.Alive()?.Scale = scale);
        _activePulsation.Add(pulsation);
        return pulsation;
    }

    public void ClearPulsations()
    {
        _activePulsation.ForEach(pulsation => pulsation.Kill());
        _activePulsation.Clear();
    }

    public void ShowText(LString text, CharacterData? character = null, Pivot? pivot = null, TutorialTextType type = TutorialTextType.Default, float wpart = 1)
    {
        if (GetTextSkin(type) is not { } skin)
        {
            Log.Error($"No text skin for type {type}");
            skin = GetTextSkin(TutorialTextType.Default)!;
        }
        _shownText = skin;
        _veil.IsSpoken |= type == TutorialTextType.Default;
        skin.ShowText(text, character, pivot, wpart);
        skin.SetAnyTapActive(_finishOnAnyTap);
    }

    /// <summary>Keeps this character on the screen until the next step, in which they speak, even if the camera moves first.</summary>
    public void KeepSpeaker(CharacterData speaker)
    {
        foreach (var skin in TextSkins)
            skin.KeepSpeaker(speaker);
    }

    /// <summary>Returns whether a text covers a point of the screen, in pixels.</summary>
    public bool IsTextAt(Vector2 point) => _shownText?.IsAt(point) == true;

    public TutorialTextSkin? GetTextSkin(TutorialTextType type) => TextSkins.FirstOrDefault(skin => skin.type == type);

    /// <summary>Adds a character to the world until the end of the tutorial, or returns the one already added. Null if the scene has no characters.</summary>
    public async Task<CharacterBehaviour?> SpawnCharacter(CharacterData data)
    {
        if (_characterByData.GetValueOrDefault(data).Alive() is { } there)
            return there;
        if (GameSceneMovables.Get() is not { } movables || await movables.SpawnEntity<CharacterBehaviour>(data) is not { } character)
            return null;
        // Hide the same person elsewhere in the world.
        foreach (var other in movables.GetEntities(data))
            if (other != character)
                other.SetVisible(false);
        return _characterByData[data] = character;
    }

    public async Task<CharacterBehaviour?> SpawnCharacter(CharacterData data, Vector3 position)
    {
        var character = await SpawnCharacter(data);
        character?.Object.WorldPosition = position;
        return character;
    }

    /// <summary>Puts a character at a free position beside an object in the world.</summary>
    /// <param name="data">The character.</param>
    /// <param name="target">The object.</param>
    /// <param name="pivot">The point of the object, as seen on the screen, at which the character stands.</param>
    public Task<CharacterBehaviour?> SpawnCharacter(CharacterData data, SceneObject target, Pivot? pivot = null)
    {
        var point = TutorialTargets.GetPoint(target, pivot ?? Pivot.bottomLeft);
        var position = WorldController.Instance!.ScreenToFieldPos(point);
        return SpawnCharacter(data, FieldSpace.ToWorld(HomeSceneGrid.Get()?.FindStandingPosition(position) ?? position));
    }

    public async Task PlayCharacterAnim(CharacterData data, CharacterAnimType type) => (await SpawnCharacter(data))?.PlayAnim(type);

    public void DestroyCharacter(CharacterData data)
    {
        if (!_characterByData.Remove(data, out var character))
            throw new AbortTutorialException("Character not spawned");
        character.DestroyObject();
        foreach (var other in GameSceneMovables.Get()?.GetEntities(data) ?? [])
            if (other != character)
                other.SetVisible(true);
    }

    bool IDebugWidget.DebugEnabled => TutorialSystem.active || !FirstStartTutorial.Completed;

    void IDebugWidget.DebugGUI(DebugGui gui)
    {
        if (!FirstStartTutorial.Completed && gui.Button("Skip FirstStartTutorial completely"))
            FirstStartTutorial.Skip();
        if (TutorialSystem.active && gui.Button("Skip active tutorial"))
            TutorialSystem.Skip();
    }

    SceneObject? IPointerGate.Choose(List<SceneObject> under)
    {
        // Everything in front of the tutorial can always be used: message boxes, arrows, the loading screen.
        if (under[0] != _locker.Object)
            return under[0];
        bool isCovered = false;
        foreach (var thing in under)
        {
            foreach (var filter in _filters)
                // If any click ends the step, skip panels that don't react to clicks: only an object that receives the click can end the step.
                if (filter.Covers(thing) && (!_finishOnAnyTap || Reacts(thing)))
                {
                    _isLandCovered = isCovered && thing == WorldController.Instance?.Object;
                    return _isLandCovered && !_finishOnAnyTap ? null : thing;
                }
            // In a step that ends at any click, a click on a building's sign must not reach the building behind the sign.
            isCovered |= thing.GetAbove<Gui.UIScreen>() != null || _finishOnAnyTap && thing.GetAbove<WorldUIAnchor>() != null;
            // Parts of the main screen block the land behind them, even if the land can be used.
            if (!_finishOnAnyTap && thing.GetAbove<MainScreen>() != null)
                return null;
        }
        return null;
    }

    bool IPointerGate.Allows(PointerKind kind, PointerEvent e, SceneObject taker)
    {
        if (Find(taker) is not { } filter)
            return true;
        // Only the left mouse button clicks. Other buttons must not end a step.
        if (e.Button != MouseButton.Left)
            return kind is PointerKind.Up or PointerKind.Exit;
        // Dragging a list could move the highlighted item out of view.
        if (kind is PointerKind.DragBegin or PointerKind.Drag && IsLockedList(taker) && !filter.Covers(taker))
            return false;
        // The mouse wheel works only if the player can also move the camera by dragging.
        if (kind == PointerKind.Scroll)
            return TutorialSystem.currentStep is { dragLocked: false };
        bool isAllowed = filter.predicate?.Invoke((TutorialStep.Event)kind, e) != false;
        // A click on a panel may end the step, but it must not reach the land behind the panel.
        if (kind == PointerKind.Down && _isLandCovered && taker == WorldController.Instance?.Object)
            isAllowed = false;
        if (kind is PointerKind.Down or PointerKind.DragBegin && isAllowed)
            SetUserAction(true);
        else if (kind == PointerKind.Up && taker.Get<IPointerClick>() == null && Vector2.Distance(e.Position, e.PressPosition) < ClickReach)
            // The world handles presses itself and never receives a click event, so recognize the click here.
            filter.predicate?.Invoke(TutorialStep.Event.UIPointerClick, e);
        // Log ignored clicks. A step that ends at any click logs them itself.
        if (!isAllowed && !_finishOnAnyTap && kind is PointerKind.Down or PointerKind.Click)
            App.Pointers.Ignore(taker, "the tutorial doesn't allow it");
        // These two events always reach the object: otherwise it would stay pressed or highlighted.
        return isAllowed || kind is PointerKind.Up or PointerKind.Exit;
    }

    public void Update()
    {
        // Check this in every frame, because a press can also end outside the pressed object.
        if (_isBusy && WorldController.Touch == null)
            SetUserAction(false);
        _veil.IsSpokenAbove = _shownText is { IsAbove: true };
        // The skip button doesn't move while the pointer is over it, unless it covers something that the player needs.
        bool isAimedAt = SkipButton.Object.Active && SkipButton.Rect.ContainsScreen(App.Input.Mouse);
        SkipButton.Object.Active = _locker.Object.Active && CanSkip && !DropSystem.Active;
        if (SkipButton.Object.Active && (!isAimedAt || CoversTarget()))
            PlaceSkip();
    }

    /// <summary>Positions the skip button: top left if the world is blurred, top right in scenarios with black bars, otherwise below the counters.</summary>
    /// <remarks>Below the counters, the button stays beside the event icons even if they are hidden: they could appear just before a second click.</remarks>
    void PlaceSkip()
    {
        bool isLeft = ScreenController.Instance.IsWorldBlurred, isAtTop = isLeft || Scenario.IsLetterboxActive;
        int inwards = isLeft ? 1 : -1;
        SkipButton.Rect.Anchor = isLeft ? Anchor.TopLeft : Anchor.TopRight;
        float inset = Side;
        if (!isAtTop && MainScreen.Instance is { } main && Rect.FromScreen(main.Events.Rect.ScreenAt(0, 1), out var events))
            inset = Rect.Local.Right - events.X + Gap;
        SkipButton.Rect.Position = new(inset * inwards, isAtTop ? -18 : BelowCounters);
        if (CoversTarget())
            SkipButton.Rect.Position += new Vector2((SkipButton.Rect.Width + 140) * inwards, 0);
        else if (isLeft && FindCoveredTitle() is { } title && Rect.FromScreen(TutorialTargets.GetArea(title).Max, out var end))
            SkipButton.Rect.Position = new(end.X - Rect.Local.X + Side, SkipButton.Rect.Position.Y);
    }

    protected override void OnDestroy()
    {
        if (App.Pointers.Gate == this)
            App.Pointers.Gate = null;
    }

    /// <summary>Returns the title of the top screen if the skip button covers it, otherwise null.</summary>
    SceneObject? FindCoveredTitle()
    {
        if (ScreenController.Instance.Peek() is { } screen)
            foreach (var title in screen.Object.AllBelow<TitleBoard>())
                if (Covers(title.Object))
                    return title.Object;
        return null;
    }

    bool CoversTarget() => Targets.Concat(_activeArrows.Select(arrow => arrow.Object)).Any(Covers);

    /// <summary>Returns whether an object or one of its ancestors handles clicks or drags.</summary>
    static bool Reacts(SceneObject thing) =>
        thing.GetAbove<IPointerClick>() != null || thing.GetAbove<IPointerDown>() != null || thing.GetAbove<IPointerDrag>() != null;

    /// <summary>Returns whether the skip button covers an object.</summary>
    bool Covers(SceneObject target)
    {
        if (target.Alive() is not { IsLive: true })
            return false;
        var (needed, button) = (TutorialTargets.GetArea(target), TutorialTargets.GetArea(SkipButton));
        return needed.X < button.Right && button.X < needed.Right && needed.Y < button.Top && button.Y < needed.Top;
    }

    /// <summary>Returns whether the object is a list that the step locks. False for <see cref="HorizontalScrollRectEx"/>, which checks this itself.</summary>
    static bool IsLockedList(SceneObject taker) => TutorialSystem.currentStep is { listScrollLocked: true }
        && (taker.Get<ScrollView>() is { } and not HorizontalScrollRectEx || taker.Get<CustomList>() != null);

    /// <summary>Returns the filter that applies to an object, or null. This can be the filter of a part of the object, such as an item in a list.</summary>
    GraphicsEventInterceptor? Find(SceneObject taker)
    {
        foreach (var filter in _filters)
            if (filter.Covers(taker))
                return filter;
        foreach (var filter in _filters)
            if (filter.uiTarget.Alive()?.IsBelow(taker) == true)
                return filter;
        return null;
    }
}
