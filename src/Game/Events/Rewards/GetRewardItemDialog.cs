using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Frame.ThumbnailBase;

namespace Lanelight.Events;

/// <summary>Shows the coins, stars, items, cards and practice tickets among the rewards of a story or an episode.</summary>
public sealed class GetRewardItemDialog : RewardDialog, ITemplate, IRewardNotice<PlayerResourceList>
{
    const int Columns = 4;
    const float Step = 138;

    public required Grid Grid { get; init; }

    public static new SceneObject Template()
    {
        var grid = Group("Grid").Put(new Grid { CellWidth = Step, CellHeight = Step });
        return Window(new GetRewardItemDialog { Grid = grid },
            DialogSize.M, "word_reward", Group("Contents", Rays("Rays", 300), grid), "dialog_button_ok");
    }

    /// <summary>Whether any of the rewards is of a type that this dialog shows.</summary>
    public static bool CheckNeedMe(PlayerResourceList? rewards) => rewards?.entries?.Any(UserGameDataUtility.IsShownWithOthers) == true;

    public void SetupRewards(PlayerResourceList rewards)
    {
        WidgetUtil.DeleteGridCells(Grid);
        foreach (var reward in rewards.entries?.Where(UserGameDataUtility.IsShownWithOthers) ?? [])
            PlayerResourceUtility.CreateThumbnail(reward.resourceType!, reward.resourceId, reward.quantity, Grid, ThumbnailSizeType.M)
                ?.DisableCollider();
        Arrange(Grid.Object.Children.Count);
    }

    /// <summary>Centres the grid. The window has room for two rows of four; more thumbnails are shown smaller.</summary>
    void Arrange(int count)
    {
        var rows = count <= Columns ? 1 : (int)MathF.Ceiling(MathF.Sqrt(count / 2f));
        var columns = (count + rows - 1) / rows;
        var scale = MathF.Min(1, 2f / rows);
        Grid.CellsPerLine = columns;
        Grid.Object.At((1 - columns) * Step * scale / 2, (rows - 1) * Step * scale / 2).Sized(scale);
        Grid.Reposition();
    }
}
