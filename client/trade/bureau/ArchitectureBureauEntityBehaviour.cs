using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Town;
using Corvane.Tutorials;

namespace Corvane.Trade;

/// <summary>The architecture bureau, where the player buys chests with decorations.</summary>
public sealed class ArchitectureBureauEntityBehaviour : CityBuildingBehaviour
{
    readonly RarestBureauChest _rarestChest = new();
    ArchitectureBureauTooltip? _bureauTooltip;

    public override bool HasSkinScreen => true;

    /// <summary>Shows a sign with the rarest chest that the player can buy. There is none during the bureau's tutorial.</summary>
    protected override void UpdateSigns()
    {
        bool mayHaveSign = isBuilt && !Tutorial.InstanceReadonly.InProgress(TutorialId.ArchitectureBureau);
        var chest = mayHaveSign ? _rarestChest.Find() : null;
        ShowSign(ref _bureauTooltip, chest != null);
        if (chest != null)
            _bureauTooltip?.SetData(chest);
    }

    protected override async Task ShowBuildingScreen()
    {
        if (!isBuilt)
            await OfferToBuild();
        else if (ArchitectureBureauTutorial.IsDue)
            // Not awaited, because the tutorial waits for another click on the bureau. Clicks are ignored until this method has ended.
            ArchitectureBureauTutorial.TryStart().Forget();
        else
        {
            _bureauTooltip.Alive()?.Close();
            await ScreenController.Screen<ArchitectureBureauScreen>().Show().WaitForClose();
            UpdateTooltips();
        }
    }
}
