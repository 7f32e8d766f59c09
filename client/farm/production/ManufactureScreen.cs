/*
 * Lets the player pour crops into a mill and collect the finished portions. Setup takes the
 * building and creates a tile for each incoming crop, then Refresh draws the load, the crop counts
 * and the storage slots from the mill's data. Refresh runs again through the subscription to
 * Manufacture while the screen is active, so Put and Collect just check, send a request and leave
 * the redrawing to it. The set of seen slots links one refresh to the next: a filled slot missing
 * from it counts as newly finished, which changes how the bar and the slot are animated.
 */
using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;

namespace Corvane.Gui.Farm;

/// <summary>The feed mill: crops go in, their points add up, and each full load is a portion of feed.</summary>
public sealed class ManufactureScreen : UIScreen, IScreenSetup<ManufactureEntityBehaviour>
{
    /// <summary>Seconds in which the load rises. Only then the feed is there.</summary>
    const float FillTime = .3f;

    static readonly Lkey Pour = "Click a crop to pour it in";
    static readonly Lkey MillIsFull = "Collect the feed first";
    static readonly Lkey NotEnough = "There is not enough of it";
    static readonly Lkey BarnIsFull = "The barn is full";

    readonly BottomPanel _panel = new();
    readonly Panel _tiles = new() { With = [new Row { Gap = 14, Align = new(.5f) }] };
    readonly List<(ManufactureData.IncomingStack Stack, ItemTile Tile)> _crops = [];
    readonly Image _reward = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(104) } };
    readonly Bar _load = new(Tone.Leaf, 44) { Rect = { Size = new(300, 44) } };
    readonly MessageTooltip _message = new();
    readonly MultiplierSelector _multiplier = new(1, 2, 3);
    readonly Panel _slots = new() { With = [new Row { Gap = 14, Align = new(.5f) }] };

    /// <summary>Places whose feed the player sees.</summary>
    readonly HashSet<int> _seen = [];

    /// <summary>It is there while the screen is open.</summary>
    ManufactureEntityBehaviour _building = null!;

    /// <summary>
    /// Kept so that a new refresh can stop the running animation before it starts another on the
    /// same bar.
    /// </summary>
    Tween? _rise;

    public ManufactureScreen()
    {
        _panel.Closing = Close;
        var hint = Lettering.Sentence("", 24, Palette.Mocha).Localized(Pour);
        hint.Align = new(.5f, 1);
        var middle = new Panel { With = [new Column { Gap = 14, Align = new(.5f) }], Children = [_reward, _load, hint, _multiplier] };
        _panel.Content.Object.AddChild(new Panel
        {
            With = [new Row { Gap = 34, Align = new(.5f), Padding = new(20, 26, 20, 8) }],
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children = [_tiles, middle, _slots],
        });
        Children = [_panel, _message];
        SubscribeWhenActive(Refresh).To<Manufacture>();
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public override ScreenType screenType => ScreenType.Manufacture;

    /// <summary>
    /// Read through the building, so it can't be used before Setup has run.
    /// </summary>
    ManufactureData.Manufacture Settings => _building.Mill.Data.manufacture;

    public Task Setup(ManufactureEntityBehaviour building)
    {
        _building = building;
        _panel.Board.Localized(building.Data.caption);
        // The width grows with the content: 146 is a crop tile of 132 plus the gap of 14, and 126
        // is a slot of 112 plus the same gap. With 3 crops and 2 slots it is 438 + 252 + 460 =
        // 1150.
        _panel.Rect.Size = new(Settings.incoming.Length * 146 + Settings.slotCount * 126 + 460, 366);
        _reward.Sprite = App.Assets.Get<Sprite>(Settings.reward[0].GetIcon());
        _crops.Clear();
        _tiles.Object.DestroyChildren();
        foreach (var stack in Settings.incoming)
        {
            var tile = new ItemTile(stack.item.GetIcon(), 132, 150);
            tile.Clicked = () => Put(stack, tile).Forget();
            _crops.Add((stack, tile));
            _tiles.Object.AddChild(tile);
        }
        // Feed that is already in the mill counts as seen before the first refresh, otherwise
        // opening the screen would animate it as if it had just been finished.
        _seen.Clear();
        _seen.UnionWith(FilledSlots);
        Refresh();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Evaluated anew at each enumeration, so it follows the current storage and is no snapshot.
    /// </summary>
    IEnumerable<int> FilledSlots => Enumerable.Range(0, _building.Mill.storage.Length).Where(slot => _building.Mill.storage[slot].stack != null);

    protected override void Arrange() => _panel.Object.Scale = new(FitWidth(_panel.Rect.Size.X + 40));

    void Refresh()
    {
        var mill = _building.Mill;
        _load.Text = $"{mill.fill}/{Settings.capacity}";
        // The cast keeps the fraction, as a division of integers would give 0 for any load below
        // the capacity. This must run before the seen slots are updated below.
        ShowLoad(mill.fill / (float)Settings.capacity, isDone: FilledSlots.Any(slot => !_seen.Contains(slot)));
        foreach (var (stack, tile) in _crops)
            tile.Count = $"{Inventory.InstanceReadonly.Count(stack.item)}";
        _slots.Object.DestroyChildren();
        for (int i = 0; i < mill.storage.Length; i++)
            _slots.Object.AddChild(CreateSlot(mill.storage[i], i));
        // Comes last, because both the bar and CreateSlot compare with the slots of the previous
        // refresh. Clearing first also drops emptied slots, so that their next feed counts as new.
        _seen.Clear();
        _seen.UnionWith(FilledSlots);
    }

    /// <summary>A load that was finished fills up before the next one begins.</summary>
    void ShowLoad(float share, bool isDone)
    {
        _rise?.Kill();
        // Starts from the value that the bar shows now, so an interrupted rise goes on without a
        // jump. If a load was finished and the new share is 0.1, the bar rises to 1 and is then
        // set to 0.1.
        _rise = this.Animate(_load.Value, isDone ? 1 : share, FillTime, value => _load.Value = value, Ease.OutCubic).InRealTime();
        if (isDone)
            _rise.OnEnd(finished =>
            {
                if (finished)
                    _load.Value = share;
            });
    }

    Panel CreateSlot(StorageSlot slot, int index)
    {
        var place = new Panel { With = [new ShapeImage { Shape = WellShape.Butter with { Radius = 22 } }], Rect = { Size = new(112, 128) } };
        if (slot.stack is not { } portion)
            return place;
        place.Object.Add(new Button { Clicked = () => Collect(index, portion, place).Forget() });
        var feed = new Panel
        {
            Rect = { Anchor = Anchor.Fill, Margins = 0 },
            Children =
            [
                Icons.Image(portion[0].GetIcon(), 96),
                new Badge($"{portion[0].amount}", Tone.Leaf) { Rect = { Anchor = Anchor.TopRight with { Pivot = new(.5f) }, Position = new(-12, -12) } },
            ],
        };
        place.Object.AddChild(feed);
        // New feed waits until the bar has had time to fill.
        if (!_seen.Contains(index))
            feed.Pop().After(FillTime);
        return place;
    }

    /// <summary>
    /// Whole portions decide whether there is room. With a capacity of 100, a fill of 80 and 2
    /// loads of 15 points, 110 / 100 gives 1 portion, so one free slot is needed. If the load stays
    /// below 100, no free slot is needed.
    /// </summary>
    async Task Put(ManufactureData.IncomingStack stack, ItemTile tile)
    {
        if (Locked)
            return;
        var mill = _building.Mill;
        // May be less than the chosen multiplier: with 3 chosen, 5 items owned and 2 needed per
        // load, it is 2. It is 0 if the items don't suffice for one load.
        int loads = GetMaxMultiplier(stack);
        // The wallet and the mill are asked before, since a refused request ends the game's connection.
        var obstacle = loads == 0 ? NotEnough
            : mill.CountFreeSlots() < (mill.fill + loads * stack.point) / Settings.capacity ? MillIsFull
            : null;
        if (obstacle != null)
        {
            tile.Refuse();
            SoundConfig.C.notPossible.PlayOnceInUI();
            _message.Show(tile.Rect, obstacle);
            return;
        }
        // Held until the request has been answered, so further clicks on crops return at the check
        // above.
        using var busy = Lock();
        SoundConfig.C.startToolFeedMill.PlayOnceInUI();
        SoundConfig.C.applyToolFeedMill.PlayOnceInUI();
        DropSystem.Fly([stack.item], tile.Rect.ScreenAt(.5f, .5f), _reward.Rect.ScreenAt(.5f, .5f), this);
        await new Manufacture.PutItemRequest { sceneId = _building.SceneId, incoming = stack.item, multiplier = loads };
    }

    /// <summary>As many as are chosen, or as there are.</summary>
    int GetMaxMultiplier(ManufactureData.IncomingStack stack) => Math.Min(_multiplier.multiplier, Inventory.InstanceReadonly.Count(stack.item) / stack.item.amount);

    async Task Collect(int slot, ItemStack[] portion, Panel place)
    {
        // Tested before the request, so that a full barn leaves the portion in its slot.
        if (!Inventory.InstanceReadonly.EnoughStorageLimit(portion))
        {
            place.Refuse();
            SimpleBubble.Refuse(_building, BarnIsFull);
            return;
        }
        SoundConfig.C.rewardFeedMill.PlayOnceInUI();
        var response = await new Manufacture.CollectItemsRequest { sceneId = _building.SceneId, slots = [slot] };
        DropSystem.Drop(response.rewards ?? [], _building.Object.WorldPosition);
    }
}
