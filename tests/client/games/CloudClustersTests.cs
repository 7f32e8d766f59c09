/*
 * Applies the changes that each Refresh reports to a set of clusters, and checks that the set
 * still covers exactly the uncleared cells.
 */
namespace Corvane.Client.Tests;

public sealed class CloudClustersTests
{
    /// <summary>
    /// The thickness callback reads this set, so cells added here count as cleared at the next
    /// Refresh.
    /// </summary>
    readonly HashSet<Vector2Int> _clear = [];

    [Fact]
    public void CloudsCoverEachCellOnceAndOnlyClearedOnesChange()
    {
        var area = new RectInt(-3, -2, 23, 17);
        var clusters = new CloudClusters(area, cell =>
            _clear.Contains(cell) ? CloudClusters.Thickness.None : cell.x > 12 ? CloudClusters.Thickness.Thin : CloudClusters.Thickness.Thick);
        var all = new HashSet<CloudClusters.Cluster>(clusters.Refresh().Come);
        Check();
        Assert.Contains(all, cluster => cluster.Size == CloudClusters.LargestSize);

        // One cell is thick (x = 0), the other thin (13 > 12), and each must cost one cluster.
        _clear.UnionWith([new(0, 0), new(13, 4)]);
        var (gone, come) = clusters.Refresh();
        Assert.Equal(2, gone.Count);
        Assert.True(all.IsSupersetOf(gone));
        all.ExceptWith(gone);
        all.UnionWith(come);
        Check();
        Assert.Empty(clusters.Refresh().Come);

        void Check()
        {
            var covered = all.SelectMany(cluster => cluster.Cells.Cells).ToList();
            Assert.Equal(area.Cells.Where(cell => !_clear.Contains(cell)).ToHashSet(), covered.ToHashSet());
            // The sets above hide duplicates. Only equal counts show that no clusters overlap.
            Assert.Equal(covered.Count, covered.Distinct().Count());
        }
    }
}
