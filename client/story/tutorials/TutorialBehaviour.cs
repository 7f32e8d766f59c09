using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Services;
using Corvane.Streets;
using Corvane.Tutorials;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Lies over all screens while a tutorial runs. It locks them but for what the step allows, and shows arrows, hands and words.</summary>
public sealed class TutorialBehaviour : UIComponent, IPointerGate, IUpdate, IDebugWidget
{
    /// <summary>Pixels that a click may move.</summary>
    const float ClickReach = 12;

    const float BelowCounters = -140, Side = 32, Gap = 8;

    static readonly Lkey SkipText = "Skip";

    static TutorialBehaviour? s_instance;

    /// <summary>Nothing behind it is met.</summary>
    readonly TouchArea _locker = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    readonly TutorialVeil _veil = new();
    readonly Panel _marks = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>What answers. Those for the whole tutorial come first.</summary>
    readonly List<GraphicsEventInterceptor> _filters = [];

    readonly List<TutorialHand> _activeHands = [];
    readonly List<TutorialArrow> _activeArrows = [];
    readonly List<Tween> _activePulsation = [];
    readonly Dictionary<CharacterData, CharacterBehaviour> _characterByData = [];
    TutorialTextSkin? _shownText;
    bool _finishOnAnyTap, _isBusy;

    /// <summary>The pointer would meet the land through a panel that lies over it.</summary>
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

    /// <summary>The words go while the player does what they say.</summary>
    public bool HideTextOnAction { get; set; }

    /// <summary>The first that fits shows a text.</summary>
    public IReadOnlyList<TutorialTextSkin> TextSkins { get; } = [new AnchoredPositionTextSkin(), new FixedPositionTextSkin { type = TutorialTextType.QuestScenario }];

    /// <summary>The way out.</summary>
    public BlockButton SkipButton { get; } = new BlockButton(Tone.Milk, radius: 22) { Glyph = "speedUp", FontSize = 30, Rect = { Size = new(240, 72) } }.Localized(SkipText);

    /// <summary>What the running step is about.</summary>
    public IReadOnlyList<SceneObject> Targets => _veil.Targets;

    /// <summary>The player may leave the tutorial. So they usually can.</summary>
    public bool CanSkip { get; set; } = true;

    public IReadOnlyList<TutorialHand> Hands => _activeHands;

    public IReadOnlyList<TutorialArrow> Arrows => _activeArrows;

    /// <summary>Any click goes on.</summary>
    public bool WaitsForAnyTap => _finishOnAnyTap;

    /// <summary>Takes away all that a step has shown.</summary>
    /// <param name="tutorialActive">Another step follows, for which everything is locked. Else all else goes, too.</param>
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

    /// <summary>Locks all that isn't allowed.</summary>
    public void LockScreen(bool locked)
    {
        _locker.Object.Active = locked;
        _veil.IsOpen = !locked;
        App.Pointers.Gate = locked ? this : null;
    }

    /// <param name="target">Answers again, with all that lies below it.</param>
    /// <param name="pinned">Until the tutorial ends.</param>
    public GraphicsEventInterceptor CreateFilter(SceneObject target, bool pinned = false)
    {
        var filter = new GraphicsEventInterceptor(target, pinned);
        _filters.Insert(pinned ? 0 : _filters.Count, filter);
        return filter;
    }

    public GraphicsEventInterceptor? GetFilter(SceneObject target) => _filters.Find(filter => filter.uiTarget == target);

    /// <summary>Shows it brightly, and keeps it free.</summary>
    public void Light(SceneObject target)
    {
        // A whole screen is nothing to point at.
        if (target.Get<Gui.UIScreen>() == null)
            _veil.Add(target);
    }

    /// <summary>The player may look around.</summary>
    public void OpenVeil() => _veil.IsClear = true;

    /// <summary>Hides what would be in the player's way while they do something.</summary>
    public void SetUserAction(bool active)
    {
        _isBusy = active;
        foreach (var hand in _activeHands)
            hand.SetUserAction(active);
        if (HideTextOnAction)
            _shownText?.SetActive(!active);
    }

    /// <summary>The next click anywhere ends the step.</summary>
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
        var pulsation = this.Animate(1, .9f, 1, share => thing.Alive()?.Scale = scale * share, Ease.InOutSine).InRealTime().Repeat(backAndForth: true).OnEnd(_ => thing.Alive()?.Scale = scale);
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

    /// <summary>The next words are theirs. Until then the lesson goes to what they are about.</summary>
    public void ExpectText(CharacterData speaker)
    {
        foreach (var skin in TextSkins)
            skin.Expect(speaker);
    }

    /// <summary>Somebody's words lie at that point of the screen.</summary>
    public bool IsTextAt(Vector2 point) => _shownText?.IsAt(point) == true;

    public TutorialTextSkin? GetTextSkin(TutorialTextType type) => TextSkins.FirstOrDefault(skin => skin.type == type);

    /// <summary>Brings somebody into the world until the tutorial ends, or gives who is there already.</summary>
    public async Task<CharacterBehaviour?> SpawnCharacter(CharacterData data)
    {
        if (_characterByData.GetValueOrDefault(data).Alive() is { } there)
            return there;
        if (GameSceneMovables.Get() is not { } movables || await movables.SpawnEntity<CharacterBehaviour>(data) is not { } character)
            return null;
        // Nobody is at two places.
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

    /// <summary>Beside something of the world, as the player sees it, and never in the middle of something else.</summary>
    public Task<CharacterBehaviour?> SpawnCharacter(CharacterData data, SceneObject target, Pivot? pivot = null)
    {
        var point = TutorialTargets.GetPoint(target, pivot ?? Pivot.bottomLeft);
        var place = WorldController.Instance!.ScreenToFieldPos(point);
        return SpawnCharacter(data, FieldSpace.ToWorld(HomeSceneGrid.Get()?.FindStand(place) ?? place));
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
        // Whatever lies over the tutorial isn't its business: questions, arrows, the loading screen.
        if (under[0] != _locker.Object)
            return under[0];
        bool isCovered = false;
        foreach (var thing in under)
        {
            foreach (var filter in _filters)
                if (filter.Covers(thing))
                {
                    _isLandCovered = isCovered && thing == WorldController.Instance?.Object;
                    return _isLandCovered && !_finishOnAnyTap ? null : thing;
                }
            // A click that only ends the step may hit a building's sign. The building behind the sign isn't meant.
            isCovered |= thing.GetAbove<Gui.UIScreen>() != null || _finishOnAnyTap && thing.GetAbove<WorldUIAnchor>() != null;
            // It lies over the land, also where the land may be clicked.
            if (!_finishOnAnyTap && thing.GetAbove<MainScreen>() != null)
                return null;
        }
        return null;
    }

    bool IPointerGate.Allows(PointerKind kind, PointerEvent e, SceneObject taker)
    {
        if (Find(taker) is not { } filter)
            return true;
        // Only the left button clicks. The others mustn't end a step either.
        if (e.Button != MouseButton.Left)
            return kind is PointerKind.Up or PointerKind.Exit;
        // A slip of the hand would carry away what is lit.
        if (kind is PointerKind.DragBegin or PointerKind.Drag && IsLockedList(taker) && !filter.Covers(taker))
            return false;
        // The wheel moves the world, as a drag does.
        if (kind == PointerKind.Scroll)
            return TutorialSystem.currentStep is { dragLocked: false };
        bool isAllowed = filter.predicate?.Invoke((TutorialStep.Event)kind, e) != false;
        // A click that ends a step may lie on a panel. The land behind that isn't meant.
        if (kind == PointerKind.Down && _isLandCovered && taker == WorldController.Instance?.Object)
            isAllowed = false;
        if (kind is PointerKind.Down or PointerKind.DragBegin && isAllowed)
            SetUserAction(true);
        else if (kind == PointerKind.Up && taker.Get<IPointerClick>() == null && Vector2.Distance(e.Position, e.PressPosition) < ClickReach)
            // The world itself knows no clicks.
            filter.predicate?.Invoke(TutorialStep.Event.UIPointerClick, e);
        // Nothing stays pressed, or under a pointer that has left.
        return isAllowed || kind is PointerKind.Up or PointerKind.Exit;
    }

    public void Update()
    {
        // The press has ended, wherever that was.
        if (_isBusy && WorldController.Touch == null)
            SetUserAction(false);
        _veil.IsSpokenAbove = _shownText is { IsAbove: true };
        // It makes room for the counters, but doesn't slip away from under the pointer, unless the player needs what lies there.
        bool isAimedAt = SkipButton.Object.Active && SkipButton.Rect.ContainsScreen(App.Input.Mouse);
        SkipButton.Object.Active = _locker.Object.Active && CanSkip && !DropSystem.Active;
        if (SkipButton.Object.Active && (!isAimedAt || CoversTarget()))
            PlaceSkip();
    }

    /// <summary>Windows have the player's purse at the right. Over the land it lies where nothing of the main screen does, also while that is hidden: one click too many must not meet it.</summary>
    void PlaceSkip()
    {
        bool isLeft = ScreenController.Instance.IsWorldBlurred, isAtTop = isLeft || Scenario.IsBetweenBars;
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

    /// <summary>Large screens have theirs in that corner.</summary>
    SceneObject? FindCoveredTitle()
    {
        if (ScreenController.Instance.Peek() is { } screen)
            foreach (var title in screen.Object.AllBelow<TitleBoard>())
                if (Covers(title.Object))
                    return title.Object;
        return null;
    }

    bool CoversTarget() => Targets.Concat(_activeArrows.Select(arrow => arrow.Object)).Any(Covers);

    /// <summary>The button to leave lies over something that the player needs.</summary>
    bool Covers(SceneObject target)
    {
        if (target.Alive() is not { IsLive: true })
            return false;
        var (needed, button) = (TutorialTargets.GetArea(target), TutorialTargets.GetArea(SkipButton));
        return needed.X < button.Right && button.X < needed.Right && needed.Y < button.Top && button.Y < needed.Top;
    }

    /// <summary>A list that the step keeps from scrolling. The lists that give something away when they are dragged see to it themselves.</summary>
    static bool IsLockedList(SceneObject taker) => TutorialSystem.currentStep is { listScrollLocked: true }
        && (taker.Get<ScrollView>() is { } and not HorizontalScrollRectEx || taker.Get<CustomList>() != null);

    /// <summary>Whoever takes an event may lie above what was allowed: a list takes the drags of its items.</summary>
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
