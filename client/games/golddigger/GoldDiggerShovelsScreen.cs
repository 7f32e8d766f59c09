using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Kit;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Offers shovels for the digging event: for diamonds, for a rewarded video, and regularly for free.</summary>
public sealed class GoldDiggerShovelsScreen : AddEventLifeScreen, IScreenSetup<GoldDiggerEventBehavior>
{
    /// <summary>The distance from the top of the popup's content to the grass with the shovels, and the approximate height of the grass, in UI units.</summary>
    const float Ground = 256, Turf = 46;

    /// <summary>The maximum number of shovels in a row. Further shovels stand in front of them.</summary>
    const int MostInRow = 6;

    static readonly Lkey Header = "Shovels";

    readonly Panel _ground = new();
    GoldDiggerEventBehavior _promo = null!;

    public GoldDiggerShovelsScreen()
    {
        Popup!.Rect.Size = new(0, 510);
        Popup.Content.Add(_ground.At(0, 0));
        // The buttons must be drawn in front of the ground.
        _ground.Object.SiblingIndex = 0;
    }

    public async Task Setup(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        await Setup(new Data(promo));
        Title.Localized(Header);
        ShowShovels();
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        // A mark on the event's icon announces a rewarded video. After the player has seen the video offered here, the mark stays hidden for a while.
        if (!_promo.HasVideo)
            StorageData.Data.nextTimeShowAdvNofity = default;
        else if (StorageData.Data.nextTimeShowAdvNofity.Passed)
            StorageData.Data.nextTimeShowAdvNofity = Timestamp.Now + _promo.CurrencyShopData.advNotifierHidePeriod;
        GoldDiggerEventTutorial.StartScoopTakeTutorial(_promo.Data).Forget();
        return opening;
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList() =>
    [
        .. base.GetLifesList(),
        new ItemAdvertisementUIView.Data(this, _promo.CurrencyShopData),
        new LifeAccumulationUIView.Data(this, _promo, _promo.EventWithCost.EventCurrencyCost),
    ];

    /// <summary>Shows the shovels of each offer, standing in the ground.</summary>
    void ShowShovels()
    {
        BaseItemUIState[] states = [.. Rows.Select(row => row.CurrentState!)];
        const float edge = 14;
        float width = Popup!.Rect.Size.X - 28, step = ItemUIView.Size.X + Gap, ground = width - 2 * edge;
        _ground.Object.DestroyChildren();
        for (int i = 0; i < states.Length; i++)
        {
            states[i].ShowOnlyButton();
            int inRow = Math.Min(states[i].Count, MostInRow);
            for (int shovel = 0; shovel < states[i].Count; shovel++)
            {
                var picture = new Image { KeepsAspect = true, TakesPointers = false, Object = { Angles = new(0, 0, 45 + (shovel * 5 + i) % 3 * 5 - 5) } };
                picture.Show(_promo.Data.eventCurrencyCost.GetIconSprite());
                _ground.Add(
                    picture.Around(Middle(i) + (shovel % inRow - (inRow - 1) / 2f) * 38 + shovel / inRow * 16, Ground - 54 + shovel / inRow * 18, 190, 190));
            }
        }
        int cells = (int)(ground / Turf);
        float cell = ground / cells;
        _ground.Add(
            new ShapeImage
            {
                Shape = PieceShape.Of(PieceShape.Material.Earth, new string('#', cells), cell) with { Gap = 0, Radius = 14 },
                TakesPointers = false
            }.At(edge, Ground + 34, ground, cell),
            new ShapeImage { Shape = PieceShape.Turf(cells, cell), TakesPointers = false }.At(edge, Ground, ground, cell));
        for (int i = 0; i < states.Length; i++)
            _ground.Add(new Pill(52, Lettering.Plain("", 36).Localized(GlobalKeys.PlusValue[states[i].Count])).Around(Middle(i), Ground + 52));

        float Middle(int index) => width / 2 + (index - (states.Length - 1) / 2f) * step;
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The time from which the event's icon may announce a rewarded video again.</summary>
        public Timestamp nextTimeShowAdvNofity;

        public static StorageData Data => Storage.Player();

        sealed class Storage : LocalStorage.LocalStorageData<GoldDiggerShopScreen, StorageData>;
    }
}
