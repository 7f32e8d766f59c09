using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.Tutorials;

namespace Corvane.Trade;

/// <summary>The architecture bureau, where the player buys chests with decorations.</summary>
public sealed class ArchitectureBureauEntityBehaviour : CityBuildingBehaviour
{
    ArchitectureBureauTooltip? _bureauTooltip;
    (int, int, int, int) _askedAt;
    SurpriseDecorChest? _rarest;

    public override bool HasSkinScreen => true;

    protected override void UpdateSigns()
    {
        var rarest = isBuilt && !Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau) ? FindRarest() : null;
        ShowSign(ref _bureauTooltip, rarest != null);
        if (rarest != null)
            _bureauTooltip?.SetData(rarest);
    }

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

    /// <summary>Returns the chest with the rarest decorations that the player can buy now, or null. Cached, because signs are updated often.</summary>
    SurpriseDecorChest? FindRarest()
    {
        var (wallet, bureau) = (Inventory.InstanceReadonly, ArchitectureBureauData.Instance);
        var now = (wallet.Count(bureau.silverCompass), wallet.Count(bureau.goldCompass), wallet.level, PlayerCity.InstanceReadonly.lastDistrict);
        if (_askedAt != now)
            (_askedAt, _rarest) = (now, bureau.chests.Where(CanBuy).MaxBy(chest => chest.RarityKeys.Max()));
        return _rarest;
    }

    static bool CanBuy(SurpriseDecorChest chest) => Inventory.InstanceReadonly.Enough(chest.cost) && chest.CanDropDecor;
}
