using Corvane.Gui.Spending;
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

    /// <summary>The position of the ribbon's cut, beside the bow, in UI units to the right of its centre.</summary>
    const float CutPosition = 128;

    static readonly Lkey Open = "Open";
    static readonly Lkey<LString> First = "First: [0]";

    /// <summary>The tint of the preview while another district must be unlocked first.</summary>
    static readonly Color LockedTint = new(.42f, .46f, .72f);

    readonly LandPhoto _view = new(new(ViewWidth - 18, ViewHeight - 26), 22);
    readonly DistrictRibbon _ribbon = new(ViewWidth - 14, CutPosition);
    readonly Image _lock = Icons.Image("lock", 210);
    readonly Row _buildings = new() { Gap = Gap };
    readonly Panel _person = new();

    readonly DistrictNeeds _needs = new(CardWidth);

    /// <summary>The name of the district that must be unlocked before this one.</summary>
    readonly Label _first = Lettering.Plain("", 32).Centred();

    public UnlockDistrictScreen() : base(LString.Empty, StallWindow.Travel)
    {
        OpenButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46, Clicked = () => OnClickOpen().Forget() }.Localized(Open);
        ShowButton = new BlockButton(Tone.Sky, radius: 30) { FontSize = 46, Glyph = "map", Clicked = () => OnClickShow().Forget() }.Localized(GlobalKeys.Show);
        var frame = CreateCard(30);
        frame.Add(_view.On(Anchor.Center, y: 4), _ribbon.On(Anchor.Center, y: -54), _lock);
        var card = CreateCard(28);
        card.Add(_needs, _first);
        foreach (var button in (BlockButton[])[OpenButton, ShowButton])
            card.Add(button.Sized(height: 112).In(Anchor.FillBottom, new(28, 0, 28, 34)));
        var district = new Column { Gap = 38, Children = [frame.Sized(ViewWidth, ViewHeight), _buildings.Sized(ViewWidth, 296)] };
        var offer = new Column { Children = [_person.Sized(CardWidth, 300), card.Sized(CardWidth, 446)] };
        Content.Add(district.In(Anchor.TopLeft, new(28, 8, 0, 0)), offer.In(Anchor.TopRight, new(0, 0, 28, 0)));
        SubscribeWhenActive(ShowNeeds).To<Inventory>().To<PlayerCity>();
    }

    /// <summary>The district for which the screen was opened last.</summary>
    public CityDistrictBehaviour District { get; private set; } = null!;

    /// <summary>The button that unlocks the district. Only visible if it is the next district in the order of unlocking.</summary>
    public BlockButton OpenButton { get; }

    /// <summary>The button that moves the camera to the previous district. Replaces <see cref="OpenButton"/> until that district is unlocked.</summary>
    public BlockButton ShowButton { get; }

    /// <summary>The district that must be unlocked before this one. There always is one, because the first district is never locked.</summary>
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
        _ribbon.Object.Active = OpenButton.Object.Active = isNext;
        _ribbon.Reset();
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
        _person.Add(Icons.Image(person.icon.guid, 336).In(Anchor.TopLeft, new(-20, -10, 0, 0)), words.In(Anchor.TopRight, new(0, 26, -8, 0)));
    }

    /// <summary>Shows the unmet requirements, and the price if this is the next district to unlock.</summary>
    void ShowNeeds()
    {
        Requirement[] missing = [.. District.Data.GetRequirement() ?? Enumerable.Empty<Requirement>()];
        // The button shows the price in coins or diamonds. The other items of the cost are shown above it.
        ItemStack[] goods = District.IsNextDistrict ? OpenButton.ShowCost(District.Data.cost) : [];
        // ShowCost sets the usual colour again.
        if (missing.Length > 0)
            OpenButton.Tone = Tone.Milk;
        _needs.Show(missing, goods);
        // Without any icons, the text moves up into their place.
        bool hasNeeds = missing.Length + goods.Length > 0;
        _first.Sized(height: 60).In(Anchor.FillTop, new(24, hasNeeds ? 234 : 130, 24, 0));
    }

    async Task OnClickOpen()
    {
        if (Locked)
            return;
        using var busy = Lock();
        if (District.Data.GetRequirement() is { } missing)
        {
            // Another screen explains how to meet the requirement.
            Close();
            if (PopulationLimitScreen.CanShow(missing))
                ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
            return;
        }
        if (!await UserGlobal.EnsureEnough(District.Data.cost, LocationType.City))
            return;
        await CutRibbon();
        // The district itself pays and unlocks, because it has opened this screen.
        CloseWithResult(true);
    }

    async Task OnClickShow()
    {
        var previous = Previous;
        await ScreenController.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(previous.Center));
    }

    /// <summary>Celebrates the new district: scissors cut the ribbon in front of its picture.</summary>
    async Task CutRibbon()
    {
        await _ribbon.Cut();
        SoundConfig.C.levelup.PlayOnceInUI();
        Confetti.Rain(this, 50);
        await _ribbon.Fall();
        await Wait.RealSeconds(.8f);
    }

    static Panel CreateCard(float radius) => new() { With = [new BlockShape(Palette.Card, radius, 8).Drawn()] };
}
