/*
 * Shows one room member beside the song list, with a plate that tells whether a song has been
 * chosen. Template builds the parts; Setup fills in the member and shows the plate, while
 * DisableCell empties the cell and hides it. SetState turns a state into text, plate picture, note
 * icon and two tweens, and acts only on a change, so it can be called at each refresh.
 */
namespace Lanelight.MultiLive;

/// <summary>A member's row beside the song list: who it is, and whether it has chosen.</summary>
public sealed class MultiUserCellMusicSelect : MultiPlayRoomMemberCell
{
    public enum StateType { None, MusicSelecting, MusicSelected }

    public const float Width = 560, Height = 84;

    const string NOT_SELECTED_MUSIC_STATE_SPRITE_NAME = "label_round_black", SELECTED_MUSIC_STATE_SPRITE_NAME = "label_round_pink";

    readonly SceneObject stateObjectRoot = Group("State");
    readonly Sprite stateBackgroundSprite = Picture("Plate", NOT_SELECTED_MUSIC_STATE_SPRITE_NAME, 132, 34);
    readonly Label stateLabel = Label("Label", Type.Strong.Sized(18).In(Palette.Paper)).Within(112);
    readonly SceneObject onpuRoot = Picture("Note", "thin_music", 32, 32).Tinted(Palette.Pink).At(-92, 0);
    readonly AlphaTweener stateTweenAlpha =
        new() { To = 0.55f, Duration = 0.7f, Curve = Ease.QuadInOut, Loop = LoopMode.PingPong, Enabled = false };
    readonly ScaleTweener stateTweenScale = new() { From = new(1.2f), Duration = 0.2f, Curve = Ease.BackOut, Enabled = false };

    public StateType CurrentState { get; private set; }

    public static MultiUserCellMusicSelect Template(string name)
    {
        var cell = new MultiUserCellMusicSelect();
        cell.cellSprite.At(0, 0).Size = new(Width, Height);
        cell.nameLabel.FontSize = 26;
        // Both tweens sit on the plate, whose child is the label; the note is the plate's sibling
        // and stays out of the blinking and the pop.
        cell.stateBackgroundSprite.Object.AddChild(cell.stateLabel).Add(cell.stateTweenAlpha).Add(cell.stateTweenScale);
        return Group(name,
            cell.cellSprite,
            cell.thumbnailRoot.At(-206, 0).Sized(1.25f),
            cell.nameLabel.ToTheRight().Within(216).At(-154, 0),
            cell.stateObjectRoot.AddChildren(cell.stateBackgroundSprite, cell.onpuRoot).At(184, 0)).Put(cell);
    }

    public override void Setup(ulong userId, string userName, uint characterId, int displayOrder, uint situationId, string illustStatus)
    {
        base.Setup(userId, userName, characterId, displayOrder, situationId, illustStatus);
        Thumbnail?.SetThumbnailSize(ThumbnailBase.ThumbnailSizeType.S);
        SetActiveStateObject(true);
    }

    public void DisableCell()
    {
        SetupCellToEmpty();
        SetActiveStateObject(false);
        // A cell used again starts from None, so the next SetState counts as a change and draws
        // the plate anew.
        CurrentState = StateType.None;
    }

    public void SetActiveStateObject(bool isActive) => stateObjectRoot.Active = isActive;

    /// <summary>The plate blinks while the member chooses, and pops once when it has chosen.</summary>
    public void SetState(StateType state)
    {
        // Without this return a refresh would restart the blink and repeat the pop, though nothing
        // had changed.
        if (state == CurrentState)
            return;
        CurrentState = state;
        var isSelected = state == StateType.MusicSelected;
        stateLabel.Text = Word(isSelected ? "multiPlay_userCell_selectedMusic" : "multiPlay_userCell_selectingMusic");
        stateBackgroundSprite.ImageName = isSelected ? SELECTED_MUSIC_STATE_SPRITE_NAME : NOT_SELECTED_MUSIC_STATE_SPRITE_NAME;
        // Rewound before it is switched off, so that a chosen plate doesn't keep the half-faded
        // alpha of an interrupted blink.
        stateTweenAlpha.ResetToBeginning();
        (stateTweenAlpha.Enabled, onpuRoot.Active) = (!isSelected, isSelected);
        // For a member still choosing the scale goes straight to its end, without the pop.
        stateTweenScale.Restart(skipToEnd: !isSelected);
    }
}
