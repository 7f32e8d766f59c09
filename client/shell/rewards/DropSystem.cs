using Corvane.Kit;
using Corvane.World;

namespace Corvane.Gui.Shell;

/// <summary>
/// Shows what the player gets and spends: rewards pop out where they arose and fly to the counters, which rise as each
/// one lands; spent things drift away.
/// </summary>
/// <remarks>Drop what the profile has got already, or what was given to a <see cref="FakeStack"/>: the counters leave out what is in the air.</remarks>
public static class DropSystem
{
    /// <summary>Seconds between the icons of one drop, and of each of their moves.</summary>
    const float Interval = .2f, Duration = .5f;

    /// <summary>Seconds for which rewards may be looked at, unless somebody knows better.</summary>
    const float Moment = 2;

    /// <summary>Seconds between any two that leave for their counters.</summary>
    const float Turn = .09f;

    /// <summary>How far icons fan out and swing aside: in units of the world, and of a screen.</summary>
    const float Radius = 1.5f, ScreenRadius = 150, ScreenHeight = 50;

    /// <summary>Coins that fly for one amount of money, and the seconds between them.</summary>
    const int MaxCoins = 6;

    const float CoinInterval = .06f;

    /// <summary>Icons of a fan; the next ones lie further out.</summary>
    const int FanSize = 4;

    static readonly PerRun<Sky> Run = new(() => new());

    /// <summary>Something is in the air.</summary>
    public static bool Active => Run.Value.Flights > 0;

    /// <summary>All that is in the air goes to its counter at once.</summary>
    internal static bool IsLanding => Run.Value.Landings > 0;

    /// <summary>Rewards of something that stands in the world. A single thing needs no number.</summary>
    public static void Drop(IEnumerable<ItemStack> stacks, SceneObject from) => Drop(stacks, from.WorldPosition, options: new() { ShowCounterLessOne = false });

    /// <summary>Rewards that arose at a point of the world.</summary>
    /// <param name="stacks">What the player gets.</param>
    /// <param name="to">Where they pop out.</param>
    /// <param name="skipWaiting">They leave at once.</param>
    /// <param name="waitDelay">Seconds for which they may be looked at. A tap sends them off earlier.</param>
    /// <param name="options">How they look.</param>
    public static void Drop(IEnumerable<ItemStack> stacks, Vector3 to, bool skipWaiting = false, float waitDelay = Moment, DropViewOptions? options = null) =>
        DropAsync(stacks, to, skipWaiting, waitDelay, options).Forget();

    /// <summary>Ends when the last one has landed.</summary>
    /// <inheritdoc cref="Drop(IEnumerable{ItemStack}, Vector3, bool, float, DropViewOptions)"/>
    public static Task DropAsync(IEnumerable<ItemStack> stacks, Vector3 to, bool skipWaiting = false, float waitDelay = Moment, DropViewOptions? options = null)
    {
        var sky = Run.Value;
        // What arises at the same place a moment later lies beside the first.
        if (sky.Flights == 0 || sky.Place != to)
            (sky.Icons, sky.Place) = (0, to);
        return Start(stacks, (stack, index) => Fly(stack, index, Layer, icon => icon.PlaceInWorld(to), async icon =>
        {
            var fanOut = to + GetFanOut(sky.Icons++);
            if (skipWaiting)
                return;
            await icon.SceneMove(fanOut, Vector3.UnitY * Radius, Duration);
            await icon.WaitFly(waitDelay);
        }, options));
    }

    /// <summary>Rewards that a screen shows.</summary>
    /// <param name="stacks">What the player gets.</param>
    /// <param name="to">Where on the screen they pop out, in pixels.</param>
    /// <param name="canvas">What they lie on.</param>
    /// <param name="skipWaiting">They leave at once.</param>
    /// <param name="waitDelay">Seconds for which they may be looked at. A tap sends them off earlier.</param>
    /// <param name="options">How they look.</param>
    public static void Drop(IEnumerable<ItemStack> stacks, Vector2 to, UIComponent canvas, bool skipWaiting = false, float waitDelay = Moment, DropViewOptions? options = null) =>
        DropAsync(stacks, to, canvas, skipWaiting, waitDelay, options).Forget();

    /// <summary>Ends when the last one has landed.</summary>
    /// <inheritdoc cref="Drop(IEnumerable{ItemStack}, Vector2, UIComponent, bool, float, DropViewOptions)"/>
    public static Task DropAsync(IEnumerable<ItemStack> stacks, Vector2 to, UIComponent canvas, bool skipWaiting = false, float waitDelay = Moment, DropViewOptions? options = null)
    {
        options = (options ?? new()) with { FixedScale = true };
        var place = GetPlace(canvas, to);
        return Start(stacks, (stack, index) => Fly(stack, index, canvas, icon => icon.Rect.Position = place, async icon =>
        {
            if (skipWaiting)
                return;
            var direction = MathUtils.ToVector2(90 + Random.Shared.Next(90));
            await icon.ScreenMove(place + direction * ScreenRadius, Vector2.UnitY * ScreenRadius, Duration);
            await icon.WaitFly(waitDelay);
        }, options));
    }

    /// <summary>Rewards that a closing screen has shown. They go on over the world, from where they were seen.</summary>
    /// <param name="card">What showed them.</param>
    /// <param name="stacks">What the player gets.</param>
    /// <param name="waitDelay">Seconds for which they may be looked at. A tap sends them off earlier.</param>
    public static void DropFrom(UIRect card, IEnumerable<ItemStack> stacks, float waitDelay = Moment)
    {
        if (WorldController.Instance is { } world)
            Drop(stacks, world.ScreenToWorldPos(card.ScreenAt(.5f, .5f)), waitDelay: waitDelay);
    }

    /// <summary>Shows over a point of the world what the player has spent.</summary>
    public static void Waste(IEnumerable<ItemStack> stacks, Vector3 to) => WasteAsync(stacks, Layer, icon => icon.PlaceInWorld(to), distance: 120).Forget();

    /// <summary>Shows on a screen what the player has spent.</summary>
    /// <param name="stacks">With their real amounts.</param>
    /// <param name="to">A point of the screen.</param>
    /// <param name="canvas">What the icons lie on.</param>
    public static void Waste(IEnumerable<ItemStack> stacks, Vector2 to, UIComponent canvas)
    {
        var place = GetPlace(canvas, to);
        WasteAsync(stacks, canvas, icon => icon.Rect.Position = place, distance: 60).Forget();
    }

    /// <summary>What the player pays leaves its counter for what they get.</summary>
    /// <param name="price">With their real amounts.</param>
    /// <param name="to">A point of the screen.</param>
    /// <param name="canvas">What the icons lie on.</param>
    public static void Pay(IEnumerable<ItemStack> price, Vector2 to, UIComponent canvas)
    {
        foreach (var stack in price)
            if (GetTarget(stack) is { } counter)
                Fly([stack], counter.GetFlyDestination(), to, canvas);
    }

    /// <summary>Icons that only fly from one point of the screen to another.</summary>
    public static void Fly(IEnumerable<ItemStack> stacks, Vector2 from, Vector2 to, UIComponent canvas)
    {
        Vector2 start = GetPlace(canvas, from), end = GetPlace(canvas, to);
        Start(stacks, async (stack, index) =>
        {
            await (index * Interval);
            var icon = CreateView(stack, canvas, new() { FixedScale = true, Clickable = false });
            icon.Rect.Position = start;
            await icon.ScreenMove(end, GetSide(end - start) * ScreenHeight, Duration);
            icon.DestroyObject();
        }).Forget();
    }

    /// <summary>Ends when nothing is in the air.</summary>
    public static async Task WaitComplete()
    {
        while (Active)
            await 0f;
    }

    /// <summary>The same, when something else is about to be shown: nothing waits any longer to be looked at.</summary>
    public static async Task Land()
    {
        var sky = Run.Value;
        sky.Landings++;
        try
        {
            await WaitComplete();
        }
        finally
        {
            sky.Landings--;
        }
    }

    /// <summary>Seconds until the last of so many stacks has moved once.</summary>
    public static float GetDropTime(int count) => (count - 1) * Interval + Duration;

    /// <summary>Swells and shrinks back: something has arrived.</summary>
    public static Tween GetPunchTween(SceneObject thing, float scale = 1)
    {
        thing.Scale = new(scale);
        return thing.ScaleTo(scale * 1.1f, .1f, Ease.OutQuad).InRealTime().Repeat(2, backAndForth: true);
    }

    /// <param name="stack">What it tells of.</param>
    /// <param name="flyout">It flies away; else it appears.</param>
    public static void PlaySound(ItemStack stack, bool flyout) => GetSound(stack, flyout)?.PlayOnceInUI();

    static UIComponent Layer => Run.Value.Layer.Alive() ?? (Run.Value.Layer = CreateLayer());

    static Panel CreateLayer()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Overlay;
        canvas.Object.Name = "WorldDrop";
        var layer = new Panel { Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        canvas.Object.AddChild(layer);
        ScreenController.Instance.Object.Scene!.Add(canvas);
        // The first reward flies in this very frame.
        layer.Rect.LayoutNow();
        return layer;
    }

    /// <summary>One stack on its way. Its counter is looked up again each time, since screens may open and close meanwhile; all that were told of it hear of its end.</summary>
    static async Task Fly(ItemStack stack, int index, UIComponent canvas, Action<DropItemView> place, Func<DropItemView, Task> showUp, DropViewOptions? options)
    {
        using var flying = new FakeStack(stack).Fly();
        var told = new List<IDropTarget>();
        DropItemView? icon = null;
        Tell()?.PrepareFly(stack);
        try
        {
            await (index * Interval);
            if (canvas.IsDestroyed)
                return;
            PlaySound(stack, flyout: false);
            icon = CreateView(stack, canvas, options ?? new());
            // Stars lie below the others.
            if (stack.stackType == StackType.Experience)
                icon.Object.SiblingIndex = 0;
            place(icon);
            await showUp(icon);
            await TakeTurn();
            // The connection may have ended meanwhile, and there is nothing to count.
            if (Profile.current == null)
                return;
            Tell()?.StartFly(stack);
            PlaySound(stack, flyout: true);
            // What nobody counts flies into the land.
            var destination = GetTarget(stack)?.GetFlyDestination() ?? WorldController.Instance?.WorldToScreenPos(default) ?? default;
            var more = FollowWithCoins(stack, icon, canvas, destination);
            await FlyTo(icon, destination);
            await more;
            if (Profile.current != null)
                Tell();
        }
        finally
        {
            flying.Dispose();
            foreach (var counter in told)
                if (Profile.current != null && counter is not Component { IsDestroyed: true })
                    counter.EndFly(stack);
            icon?.DestroyObject();
        }

        IDropTarget? Tell()
        {
            var counter = GetTarget(stack);
            if (counter != null && !told.Contains(counter))
                told.Add(counter);
            return counter;
        }
    }

    /// <summary>They leave one after the other, also those of several drops: else they would be one heap, with numbers that nobody can read.</summary>
    static async Task TakeTurn()
    {
        var sky = Run.Value;
        double now = App.Clock.Now, turn = Math.Max(now, sky.NextTurn);
        sky.NextTurn = turn + Turn;
        if (turn > now)
            await (float)(turn - now);
    }

    /// <summary>Money is more than one coin: others follow the one that carries the number.</summary>
    static Task FollowWithCoins(ItemStack stack, DropItemView first, UIComponent canvas, Vector2 destination)
    {
        if (!stack.IsCurrency(CurrencyType.Money) || first.Alive() == null)
            return Task.CompletedTask;
        var (place, scale) = (first.Rect.Position, first.Object.Scale);
        return Task.WhenAll(Enumerable.Range(1, Math.Clamp(stack.amount, 1, MaxCoins) - 1).Select(async index =>
        {
            await (index * CoinInterval);
            if (canvas.IsDestroyed)
                return;
            var coin = CreateView(stack.WithAmount(1), canvas, new() { FixedScale = true, Clickable = false, ShowCounterLessOne = false });
            (coin.Rect.Position, coin.Object.Scale) = (place, scale);
            await FlyTo(coin, destination);
            coin.DestroyObject();
        }));
    }

    static Task FlyTo(DropItemView icon, Vector2 destination)
    {
        if (icon.Alive() == null || icon.Object.Parent is not { } canvas)
            return Task.CompletedTask;
        var to = GetPlace(canvas.Rect, destination);
        return icon.ScreenMove(to, GetSide(to - icon.Rect.Position) * ScreenHeight * 2, Duration);
    }

    static Task WasteAsync(IEnumerable<ItemStack> stacks, UIComponent canvas, Action<DropItemView> place, float distance) => Start(stacks, async (stack, index) =>
    {
        await (index * Interval);
        if (canvas.IsDestroyed)
            return;
        var icon = CreateView(stack, canvas, new() { InverseCount = true, Clickable = false });
        place(icon);
        await icon.Flyout(distance, duration: 3);
        icon.DestroyObject();
    });

    static async Task Start(IEnumerable<ItemStack> stacks, Func<ItemStack, int, Task> fly)
    {
        var sky = Run.Value;
        sky.Flights++;
        try
        {
            // Rewards can be drawn by lot while they are listed: once is enough.
            await Task.WhenAll(stacks.Useful().Where(stack => stack.exists).ToArray().Select(fly));
        }
        finally
        {
            sky.Flights--;
        }
    }

    static DropItemView CreateView(ItemStack stack, UIComponent canvas, DropViewOptions options) => canvas.Object.AddChild(new DropItemView(stack, options));

    /// <summary>Four icons from below of where they arose to the right of it, the next four a little further out. Neighbours lie side by side, so that no number hides an icon.</summary>
    static Vector3 GetFanOut(int index)
    {
        // The ground is seen at a slant, which shortens the way towards the viewer.
        const float Slant = 2;
        float ring = index / FanSize * .25f;
        float angle = MathUtils.Deg2Rad(index % FanSize * 90 / (ring + 3) - 90);
        return (FieldSpace.Right * MathF.Cos(angle) - FieldSpace.Near * (Slant * MathF.Sin(angle))) * (ring + Radius);
    }

    static IDropTarget? GetTarget(ItemStack stack)
    {
        if (ScreenController.Instance.Peek() is not { } screen)
            return null;
        if ((screen as IDropTargetProvider)?.GetDropTarget(stack) is { } wanted)
            return wanted;
        return stack.stackType == StackType.Item ? ProgressWidgets.Instance : FindCounter(screen, stack)
            ?? (ScreenController.Instance.IsWorldBlurred ? ProgressWidgets.Instance?.GetCounter(stack) : null) ?? FindCounter(MainScreen.Instance, stack) ?? MainScreen.Instance?.AddCounter(stack);
    }

    static IDropTarget? FindCounter(UIScreen? screen, ItemStack stack)
    {
        if (screen != null)
            foreach (var counter in screen.Object.AllBelow<ICounter>(inactive: true))
                if (counter.IsTarget(stack))
                    return counter;
        return null;
    }

    static SoundData? GetSound(ItemStack stack, bool flyout) => stack.stackType switch
    {
        StackType.Currency when stack.IsCurrency(CurrencyType.Money) => flyout ? SoundConfig.C.flyoutMoney : SoundConfig.C.dropMoney,
        StackType.Currency when stack.IsCurrency(CurrencyType.Cash) => flyout ? SoundConfig.C.flyoutCash : SoundConfig.C.dropCash,
        StackType.Experience => flyout ? SoundConfig.C.flyoutXP : SoundConfig.C.dropXP,
        StackType.BlastMoves => flyout ? SoundConfig.C.flyoutBlastMoves : SoundConfig.C.dropBlastMoves,
        StackType.EventScore or StackType.ExpeditionItem => flyout ? SoundConfig.C.flyoutItem : SoundConfig.C.dropItem,
        _ => !stack.IsAnyItem ? null : flyout ? SoundConfig.C.flyoutItem : SoundConfig.C.dropItem,
    };

    /// <summary>Where a point of the screen lies on a canvas.</summary>
    static Vector2 GetPlace(UIComponent canvas, Vector2 point) => GetPlace(canvas.Rect, point);

    static Vector2 GetPlace(UIRect canvas, Vector2 point) => canvas.FromScreen(point, out var place) ? place : default;

    /// <summary>The direction to the left of the way. It is zero if there is no way.</summary>
    static Vector2 GetSide(Vector2 way) => way == default ? default : Vector2.Normalize(new(-way.Y, way.X));

    sealed class Sky
    {
        /// <summary>Over all screens.</summary>
        public UIComponent? Layer { get; set; }

        /// <summary>Drops and other flights that haven't ended.</summary>
        public int Flights { get; set; }

        /// <summary>Those who wait until everything has landed.</summary>
        public int Landings { get; set; }

        /// <summary>When the next one may leave.</summary>
        public double NextTurn { get; set; }

        /// <summary>Those of the latest drop into the world so far. They fan out one beside the other.</summary>
        public int Icons { get; set; }

        /// <summary>Where that drop arose.</summary>
        public Vector3 Place { get; set; }
    }
}
