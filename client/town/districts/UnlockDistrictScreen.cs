using Corvane.Gui.Spending;
using Corvane.Spending;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Gui.Town;

/// <summary>Shows what a locked district will look like and which buildings it brings. If it is the next district, the player can unlock it here.</summary>
public sealed class UnlockDistrictScreen : StallScreen, IScreenSetup<CityDistrictBehaviour>
{
    /// <summary>The size of the frame around the picture, and the width of the card with the price.</summary>
    const float FrameWidth = 1040, FrameHeight = 404, CardWidth = 508;

    static readonly Lkey Open = "Open";
    static readonly Lkey<LString> First = "First: [0]";

    /// <summary>The tint of the picture while another district must be unlocked first.</summary>
    static readonly Color LockedTint = new(.42f, .46f, .72f);

    readonly LandPhoto _photo = new(new(FrameWidth - 18, FrameHeight - 26), radius: 22);
    readonly DistrictRibbon _ribbon = new(FrameWidth - 14);
    readonly Image _lock = Icons.Image("lock", 210);
    readonly SimpleList _buildings = new() { prefab = () => new DistrictBuildingView(), With = [new Row { Gap = 18 }] };

    /// <summary>The person who recommends the district, with a speech bubble. Empty if the district has none.</summary>
    readonly Panel _person = new();
    readonly DistrictNeeds _needs;

    public UnlockDistrictScreen() : base(LString.Empty, StallWindow.Travel)
    {
        OpenButton = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 46, Clicked = () => OnClickOpen().Forget() }.Localized(Open);
        ShowButton = new BlockButton(Tone.Sky, radius: 30) { FontSize = 46, Glyph = "map", Clicked = () => OnClickShow().Forget() }.Localized(GlobalKeys.Show);
        _needs = new(CardWidth, OpenButton, ShowButton);
        var frame = new Panel
        {
            With = [new BlockShape(Palette.Card, 30, 8).Drawn()],
            Children = [_photo.On(Anchor.Center, y: 4), _ribbon.On(Anchor.Center, y: -54), _lock]
        };
        var district = new Column { Gap = 38, Children = [frame.Sized(FrameWidth, FrameHeight), _buildings.Sized(FrameWidth)] };
        var offer = new Column { Children = [_person.Sized(CardWidth, 300), _needs] };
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
        await DistrictPreview.TakePhoto(_photo, district);
        _buildings.SetData(district.Data.unlockBuildings);
        ShowPerson(district.Data);
        ShowTurn(isNext);
        ShowNeeds();
    }

    /// <summary>Shows a ribbon to cut if it is the district's turn to be unlocked. Otherwise, shows a lock and which district comes first.</summary>
    void ShowTurn(bool isNext)
    {
        _ribbon.Object.Active = OpenButton.Object.Active = isNext;
        _lock.Object.Active = ShowButton.Object.Active = !isNext;
        _photo.Color = isNext ? Color.White : LockedTint;
        _needs.Note = isNext ? null : First[Previous.Data.caption];
        _ribbon.Reset();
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
        // ShowCost only considers the price. A pale button also tells the player that a requirement is unmet.
        if (missing.Length > 0)
            OpenButton.Tone = Tone.Milk;
        _needs.Show(missing, goods);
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
        bool canPay = await UserGlobal.EnsureEnough(District.Data.cost, LocationType.City);
        if (!canPay)
            return;
        await _ribbon.Cut(screen: this);
        // The district itself pays and unlocks, because it has opened this screen.
        CloseWithResult(true);
    }

    Task OnClickShow() => ScreenController.LeaveFor(async () => await WorldController.Instance!.CameraController.MoveCameraTo(Previous.Center));
}
