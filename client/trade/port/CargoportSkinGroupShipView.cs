using Corvane.Gui.Town;
using Corvane.Town;

namespace Corvane.Gui.Trade;

/// <summary>A ship on the screen of the port, with the skin that the player has chosen.</summary>
sealed class CargoportSkinGroupShipView : SkinGroupUIView<CargoportShipView.Data>
{
    /// <summary>Shows the ships from the side, with the bow to the left.</summary>
    public CargoportSkinGroupShipView() => worldAngles = new(0, 58, 0);

    public async Task Show(CitySlotBehaviour port, CargoportShipView.Data data)
    {
        // If there are more ships than skin groups, the last group is used for the others.
        skinGroupIndex = Math.Min(data.shipId, port.slotData.skinGroups.Length - 1);
        await UpdateState(port);
        SetData(data);
    }

    protected override UIPrefabView CreatePicture() => new Picture { IsOnWater = true };

    sealed class Picture : UIPrefabView, IDataView<CargoportShipView.Data>
    {
        public void SetData(CargoportShipView.Data data)
        {
            if (data.buyAnimation)
                this.Pop();
        }
    }
}
