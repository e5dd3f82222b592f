/*
 * Shows one player's download as a bar with percentage, name and leader card.
 * InitializeForMultiplay ties the cell to a user and resets it, ShowLeader adds the card, and
 * SetProgress then moves the bar. Percent is kept beside the text because the loading screen
 * compares incoming reports with it and drops those that don't raise it.
 */
using Lanelight.Cards;

namespace Lanelight.MultiLive;

/// <summary>How far one player has come with the downloads for a play.</summary>
public sealed class UserDownloadProgress : Component
{
    /// <summary>
    /// The images count from 1 and display orders from 0, so order 0 takes bg_user_index_1.
    /// </summary>
    const string NAME_BG_SPRITE_NAME_BASE = "bg_user_index_";
    const float Width = 500, NameWidth = 210;

    /// <summary>Reports come in leaps; the bars run.</summary>
    const float RunSeconds = 0.3f;

    readonly GaugeController progressBar = Gauge("Bar", Width, 14);
    readonly Label progressLabel = Label("Percent", Type.Strong).ToTheLeft();
    readonly Label loadLabel = Label("State", Type.Caption).ToTheRight();
    readonly Sprite userNameBackground = Picture("Member", NAME_BG_SPRITE_NAME_BASE + 1, NameWidth, 44).Hidden();
    readonly Label userNameLabel = Label("Name", Type.Strong.In(Palette.Paper)).AsWritten().Within(NameWidth - 36);
    readonly SceneObject leaderPlace = Group("Leader").At(-(Width / 2) - NameWidth - 66, 0).Sized(1.1f);
    CardThumbnail? leader;

    public ulong UserId { get; private set; }

    /// <summary>The whole hundredths that it shows.</summary>
    public int Percent { get; private set; }

    /// <summary>Hidden until it is initialised. A member's leader and name stand to the left of the bar.</summary>
    public static UserDownloadProgress Template()
    {
        // The name plate is centred at -(500 + 210) / 2 - 24 = -379 and so ends at -274, 24 short
        // of the bar's left end at -250.
        var cell = new UserDownloadProgress();
        return Group("Progress",
            cell.leaderPlace,
            cell.userNameBackground.At((-(Width + NameWidth) / 2) - 24, 0).Object.AddChild(cell.userNameLabel),
            cell.loadLabel.At(-Width / 2, 12),
            cell.progressLabel.At(Width / 2, 12),
            cell.progressBar.At(0, -12)).Hidden().Put(cell);
    }

    public void InitializeForMultiplay(ulong userId, string userName, int displayOrder)
    {
        (UserId, userNameLabel.Text, userNameBackground.ImageName) = (userId, userName, NAME_BG_SPRITE_NAME_BASE + (displayOrder + 1));
        progressBar.GaugeSpriteName = "pill";
        progressBar.GaugeSprite.Color = ColorUtility.GetPlayerColor(displayOrder);
        // A rate of 0 sets the bar without a run and puts Percent back to 0, so that a reused cell
        // accepts low reports again.
        SetProgress(0);
        Object.Active = userNameBackground.Object.Active = true;
    }

    public void ShowLeader(VaskSyncMatchingUserInfo member)
    {
        // The card is made once; later calls only fill it anew.
        leader ??= ThumbnailFactory.Instantiate<CardThumbnail>(leaderPlace, "Card");
        leader.Setup(member.Leader.situationId, member.Leader.characterId, member.Party.lis);
        leader.SetCardInfo(member.Leader.situationId, member.Party.lsts);
        leader.SetLevel(member.LeaderLevel);
        leader.SetThumbnailSize(ThumbnailBase.ThumbnailSizeType.S);
        leader.LoadThumbnail();
        leader.DisableCollider();
    }

    /// <summary>
    /// Shows the bar alone: the name plate stays hidden, as Template left it.
    /// </summary>
    public void InitializeForStoryLive() => Object.Active = true;

    /// <param name="progressRate">From 0 to 1.</param>
    public void SetProgress(float progressRate)
    {
        // The bar runs only when it is visible and has something to show; otherwise it is set at
        // once.
        if (progressRate > 0 && Object.ActiveInScene)
            progressBar.Play(progressRate, 0, RunSeconds, Ease.CubicOut);
        else
            progressBar.Init(GaugeType.Normal, 0, 1, progressRate);
        // Cuts off instead of rounding, so 0.999 shows 99% and 100% appears only at a rate of 1.
        // The assignment inside the text also updates Percent.
        progressLabel.Text = $"{Percent = (int)(progressRate * 100)}%";
        loadLabel.Text = progressRate >= 1 ? Word("multiPlay_userDownloadProgress_done") : "";
    }
}
