using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Town;
using Corvane.Tutorials;

namespace Corvane.Trade;

/// <summary>The bureau, where plans are drawn and sold.</summary>
public sealed class ArchitectureBureauEntityBehaviour : CityBuildingBehaviour
{
    ArchitectureBureauTooltip? _bureauTooltip;
    (int, int, int, int) _askedAt;
    bool _canBuyAny;

    public override bool HasSkinScreen => true;

    /// <summary>What the player could have there now.</summary>
    public static IEnumerable<SurpriseDecorChest> AvailableChests => ArchitectureBureauData.Instance.chests.Where(CanBuy);

    protected override void UpdateSigns() =>
        _bureauTooltip = ShowSign(isBuilt && !Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau) && CanBuyAny(), _bureauTooltip);

    protected override async Task ShowBuildingScreen()
    {
        if (!isBuilt)
        {
            await OfferToBuild();
            return;
        }
        if (ArchitectureBureauTutorial.IsDue)
        {
            ArchitectureBureauTutorial.TryStart().Forget();
            return;
        }
        _bureauTooltip.Alive()?.Close();
        await ScreenController.Screen<ArchitectureBureauScreen>().Show().WaitForClose();
        UpdateTooltips();
    }

    /// <summary>The wallet changes all the time, but seldom what counts here.</summary>
    bool CanBuyAny()
    {
        var (wallet, bureau) = (Inventory.InstanceReadonly, ArchitectureBureauData.Instance);
        var now = (wallet.Count(bureau.silverCompass), wallet.Count(bureau.goldCompass), wallet.level, PlayerCity.InstanceReadonly.lastDistrict);
        if (_askedAt != now)
            (_askedAt, _canBuyAny) = (now, Array.Exists(bureau.chests, CanBuy));
        return _canBuyAny;
    }

    static bool CanBuy(SurpriseDecorChest chest) => Inventory.InstanceReadonly.Enough(chest.cost) && chest.CanDropDecor;
}
