using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Shows what a locked district will look like and which buildings it brings. If it is the next district, the player can unlock it here.</summary>
public sealed class UnlockDistrictScreen : StallScreen, IScreenSetup<CityDistrictBehaviour>
{
    const float ViewWidth = 1040, ViewHeight = 404, CardWidth = 508, Gap = 18;

    /// <summary>The height of the land in the preview, in world units.</summary>
    const float SeenHeight = 8;

    /// <summary>The position of the cut, beside the bow, and the first position of the scissors, in UI units to the right of the ribbon's centre.</summary>
    const float CutPosition = 128, ScissorsPosition = 300;

    static readonly Lkey Open = "Open";
    static readonly Lkey<LString> First = "First: [0]";

    /// <summary>The tint of the preview while another district must be unlocked first.</summary>
    static readonly Color LockedTint = new(.42f, .46f, .72f);

    readonly LandPhoto _view = new(new(ViewWidth - 18, ViewHeight - 26), 22) { Rect = { Position = new(0, 4) } };
    readonly DistrictRibbon _ribbon = new(ViewWidth - 14, CutPosition) { Rect = { Position = new(0, -54) } };
    readonly Image _scissors = Icons.Image("scissors", 170), _lock = Icons.Image("lock", 210);
    readonly Panel _buildings = new() { With = [new Row { Gap = Gap }] },
        _person = new(),
        _needs = new() { With = [new Column { Gap = 30, Align = new(.5f) }] };
    readonly Label _first = Lettering.Plain("", 32).Centred();

    public UnlockDistrictScreen() : base(LString.Empty, StallWindow.Travel)
    {
        OpenButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46, Clicked = () => OnClickOpen().Forget() }.Localized(Open);
        ShowButton = new BlockButton(Tone.Sky, radius: 30) { FontSize = 46, Glyph = "map", Clicked = () => OnClickShow().Forget() }.Localized(GlobalKeys.Show);
        foreach (var button in (BlockButton[])[OpenButton, ShowButton])
        {
            button.Rect.Anchor = Anchor.FillBottom;
            button.Rect.Position = new(0, 34);
            button.Rect.Size = new(-56, 112);
        }
        var frame = CreateCard(30).At(28, 8, ViewWidth, ViewHeight);
        frame.Add(_view, _ribbon, _scissors, _lock);
        var card = CreateCard(28).At(1096, 300, CardWidth, 446);
        card.Add(_needs, _first, OpenButton, ShowButton);
        Content.Add(frame, _buildings.At(28, 450, ViewWidth, 296), _person.At(1096, 0, CardWidth, 300), card);
        SubscribeWhenActive(ShowNeeds).To<Inventory>().To<PlayerCity>();
    }

    /// <summary>The district for which the screen was opened last.</summary>
    public CityDistrictBehaviour District { get; private set; } = null!;

    /// <summary>The button that unlocks the district. Only visible if it is the next district in the order of unlocking.</summary>
    public BlockButton OpenButton { get; }

    /// <summary>The button that moves the camera to the previous district. Replaces <see cref="OpenButton"/> until that district is unlocked.</summary>
    public BlockButton ShowButton { get; }

    CityDistrictBehaviour Previous => GameScenePlayerCity.Get()!.GetDistrict(District.Id - 1)!;

    public async Task Setup(CityDistrictBehaviour district)
    {
        District = district;
        bool isNext = district.IsNextDistrict;
        Title.Localized(district.Data.caption);
        var future = await DistrictPreview.Build(district, new(SeenHeight * _view.Rect.Size.X / _view.Rect.Size.Y, SeenHeight));
        _view.Take(district.Center, SeenHeight, future.Show);
        _view.Color = isNext ? Color.White : LockedTint;
        _lock.Object.Active = ShowButton.Object.Active = _first.Object.Active = !isNext;
        _ribbon.Object.Active = _scissors.Object.Active = OpenButton.Object.Active = isNext;
        _ribbon.Reset();
        (_scissors.Rect.Position, _scissors.Object.Angles, _scissors.Object.Scale) = (new(ScissorsPosition, -58), new(0, 0, 282), Vector3.One);
        _first.Localized(First[Previous.Data.caption]);
        ShowBuildings(district.Data.unlockBuildings);
        ShowPerson(district.Data);
        ShowNeeds();
    }

    void ShowBuildings(CityBuildingSlotData[] buildings)
    {
        _buildings.Object.DestroyChildren();
        float width = (ViewWidth - Gap * (buildings.Length - 1)) / Math.Max(buildings.Length, 1);
        foreach (var building in buildings)
        {
            var card = new DistrictBuildingView(width);
            card.SetData(building);
            _buildings.Add(card);
        }
    }

    void ShowPerson(CityDistrictData data)
    {
        _person.Object.DestroyChildren();
        if (data.unlockCharacter is not { } person)
            return;
        var words = data.unlockDesc.ToSpeech(208, 28);
        words.Rect.Anchor = Anchor.TopRight;
        words.Rect.Position = new(8, -26);
        _person.Add(Icons.Image(person.icon.guid, 336).At(-20, -10), words);
    }

    /// <summary>Shows the unmet requirements, and the price if this is the next district to unlock.</summary>
    void ShowNeeds()
    {
        _needs.Object.DestroyChildren();
        Requirement[] missing = [.. District.Data.GetRequirement() ?? Enumerable.Empty<Requirement>()];
        ItemStack[] goods = District.IsNextDistrict ? OpenButton.ShowCost(District.Data.cost) : [];
        if (missing.Length > 0)
            OpenButton.Tone = Tone.Milk;
        int count = missing.Length + goods.Length;
        // In one row, four icons would be so small that the numbers below them overlap.
        bool hasTwoRows = count > 3;
        float size = hasTwoRows ? 104 : MathF.Min(150, (CardWidth - 60 - Gap * (count - 1)) / count);
        _needs.At(0, hasTwoRows ? 66 : 40, CardWidth, 160);
        _first.At(24, count > 0 ? 234 : 130, CardWidth - 48, 60);
        var tiles = new List<UIComponent>();
        foreach (var requirement in missing)
        {
            var tile = new NeedRequirement(size);
            tile.SetData(requirement);
            tiles.Add(tile);
        }
        foreach (var good in goods)
        {
            var tile = new NeedItemStackFull(size);
            tile.SetData(good);
            tiles.Add(tile);
        }
        foreach (var row in tiles.Chunk(hasTwoRows ? (count + 1) / 2 : 3))
            _needs.Add(new Panel
            {
                With = [new Row { Gap = hasTwoRows ? 64 : Gap, Align = new(.5f) }],
                Children = [.. row.Select(tile => tile.Object)],
                Rect = { Size = new(CardWidth, size) }
            });
    }

    async Task OnClickOpen()
    {
        if (Locked)
            return;
        using var busy = Lock();
        if (District.Data.GetRequirement() is { } missing)
        {
            Close();
            if (PopulationLimitScreen.CanShow(missing))
                ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
            return;
        }
        if (!await UserGlobal.EnsureEnough(District.Data.cost, LocationType.City))
            return;
        await CutRibbon();
        CloseWithResult(true);
    }

    async Task OnClickShow()
    {
        var previous = Previous;
        await ScreenController.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(previous.Center));
    }

    /// <summary>Plays the animation in which scissors cut the ribbon.</summary>
    async Task CutRibbon()
    {
        await _scissors.Animate(ScissorsPosition, CutPosition + 24, .25f, x => _scissors.Rect.Position = new(x, -58), Ease.OutQuad).InRealTime().Ended;
        SoundConfig.C.cutRibbonEvent.PlayOnceInUI();
        // Reduces the height of the picture, so that the open scissors look closed.
        await _scissors.Animate(1, .45f, .12f, open => _scissors.Object.Scale = new(1, open, 1), Ease.InQuad).InRealTime().Ended;
        SoundConfig.C.levelup.PlayOnceInUI();
        Confetti.Rain(this, 50);
        _scissors.Object.ScaleTo(0, .3f, Ease.InBack).InRealTime();
        await _ribbon.Fall();
        await Wait.RealSeconds(.8f);
    }

    static Panel CreateCard(float radius) => new() { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, radius, 8), TakesPointers = false }] };
}
