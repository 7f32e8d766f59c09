using Corvane.Gui.Town;
using Corvane.Kit;
using Corvane.Town;

namespace Corvane.Gui.Trade;

/// <summary>A ship before the quay, in the look that the player has chosen for it.</summary>
sealed class CargoportSkinGroupShipView : SkinGroupUIView<CargoportShipView.Data>
{
    int _group;

    /// <summary>Seen from the side, the bow to the left.</summary>
    public CargoportSkinGroupShipView() => worldAngles = new(0, 58, 0);

    public override int GroupIndex => _group;

    public async Task Show(CitySlotBehaviour port, CargoportShipView.Data data)
    {
        // There may be more ships than groups.
        _group = Math.Min(data.shipId, port.slotData.skinGroups.Length - 1);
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
