using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Tutorials;

namespace Corvane.Gui.Games;

/// <summary>Offers shovels for the digging event: for diamonds, for a rewarded video, and regularly for free.</summary>
public sealed class GoldDiggerShovelsScreen : AddEventLifeScreen, IScreenSetup<GoldDiggerEventBehavior>
{
    /// <summary>The distance from the top of the popup's content to the grass in which the shovels stand, in UI units.</summary>
    const float GrassTop = 256;

    /// <summary>The distance between two shovels in a row, in UI units. Each further row stands in front of the last one, lower and to the right.</summary>
    const float ShovelGap = 38, RowRight = 16, RowDown = 18;
    const int MostInRow = 6;
    static readonly Lkey Header = "Shovels";

    /// <summary>The shovels, and the strip of earth and grass in which they stand.</summary>
    readonly Panel _ground = new();

    GoldDiggerEventBehavior _promo = null!;

    public GoldDiggerShovelsScreen()
    {
        Popup.Rect.Size = new(0, 510);
        Popup.Content.Add(_ground.In(Anchor.Fill));
        // The buttons must be drawn in front of the ground.
        _ground.Object.SiblingIndex = 0;
    }

    public async Task Setup(GoldDiggerEventBehavior promo)
    {
        _promo = promo;
        await Setup(new Data(promo));
        Popup.Board.Localized(Header);
        ShowShovels();
    }

    protected internal override Task OnOpen()
    {
        var opening = base.OnOpen();
        StorageData.Data.OnVideoOffered(_promo);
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
    /// <remarks>The strip of ground is added after them, because it hides their blades, and the numbers of shovels lie on the strip.</remarks>
    void ShowShovels()
    {
        _ground.Object.DestroyChildren();
        BaseItemUIState[] offers = [.. Rows.Select(row => row.CurrentState!)];
        for (int i = 0; i < offers.Length; i++)
        {
            offers[i].ShowOnlyButton();
            PlantShovels(i, offers[i].Count, GetMiddle(i));
        }
        AddStrip();
        for (int i = 0; i < offers.Length; i++)
            _ground.Add(new Pill(52, Lettering.Plain("", 36).Localized(GlobalKeys.PlusValue[offers[i].Count])).On(Anchor.Top, GetMiddle(i), GrassTop + 52));

        float GetMiddle(int offer) => (offer - (offers.Length - 1) / 2f) * (ItemUIView.Size.X + Gap);
    }

    /// <param name="offer">The index of the offer. Shovels of different offers lean differently.</param>
    /// <param name="middle">The middle of the shovels, in UI units to the right of the popup's middle.</param>
    void PlantShovels(int offer, int count, float middle)
    {
        int inRow = Math.Min(count, MostInRow);
        for (int i = 0; i < count; i++)
        {
            int row = i / inRow, column = i % inRow;
            var shovel = Icons.Image(_promo.Data.eventCurrencyCost.GetIconSprite(), 190);
            // The picture shows the shovel diagonally. It is turned upright, but leans by 5 degrees to one side or the other, or not at all.
            float lean = ((i * 5 + offer) % 3 - 1) * 5;
            shovel.Object.Angles = new(0, 0, 45 + lean);
            float x = middle + (column - (inRow - 1) / 2f) * ShovelGap + row * RowRight;
            _ground.Add(shovel.On(Anchor.Top, x, GrassTop - 54 + row * RowDown));
        }
    }

    /// <summary>Adds the strip of grass and the earth below it. Both consist of square cells.</summary>
    void AddStrip()
    {
        const float edge = 14, usualCell = 46;
        float width = Popup.Rect.Size.X - 2 * WoodPanelShape.Frame - 2 * edge;
        int cells = (int)(width / usualCell);
        float cell = width / cells;
        var earth = PieceShape.Of(PieceShape.Material.Earth, new string('#', cells), cell) with { Gap = 0, Radius = 14 };
        _ground.Add(
            earth.Drawn().In(Anchor.Top, new(0, GrassTop + 34, 0, 0)),
            PieceShape.Turf(cells, cell).Drawn().In(Anchor.Top, new(0, GrassTop, 0, 0)));
    }

    [SharedSerializable(SharedSerializableMode.Public)]
    public sealed class StorageData
    {
        /// <summary>The time from which the event's icon may announce a rewarded video again.</summary>
        public Timestamp nextTimeShowAdvNofity;

        public static StorageData Data => Storage.Player();

        /// <summary>Hides the mark on the event's icon for a while, because the player sees here that a video is available.</summary>
        /// <remarks>If there is no video now, the next one is announced as soon as it is available.</remarks>
        public void OnVideoOffered(GoldDiggerEventBehavior promo)
        {
            if (!promo.HasVideo)
                nextTimeShowAdvNofity = default;
            else if (nextTimeShowAdvNofity.Passed)
                nextTimeShowAdvNofity = Timestamp.Now + promo.CurrencyShopData.advNotifierHidePeriod;
        }

        /// <remarks>The stored data is found by the name <see cref="GoldDiggerShopScreen"/>. With another name, players would lose it.</remarks>
        sealed class Storage : LocalStorage.LocalStorageData<GoldDiggerShopScreen, StorageData>;
    }
}
