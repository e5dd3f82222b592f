using System.Collections;
using System.Numerics;
using Lanelight.Client;
using Lanelight.Content;
using Lanelight.Play;
using static Lanelight.Frame.VaskScrollView;

namespace Lanelight.Home;

/// <summary>
/// The endless drum of songs: one large cell, and above and below it two short lists that move together. Their rows stay, and
/// are given other songs at every turn. The row of each list that is nearest to the middle repeats the centred song behind its cell.
/// </summary>
public sealed partial class MusicSelectController : Component, ITouchable
{
    /// <summary>Higher rows stand further left, on the line that their plates lean along.</summary>
    const float X_POSITION_MOVEMENT_PER_ROW = 16;

    /// <summary>Seconds in which another tap at the same place is the second half of a double click.</summary>
    const double DoubleClick = 0.5;

    /// <summary>Both from the middle outwards.</summary>
    readonly List<MusicSelectCell> upperListCell = [], lowerListCell = [];

    IReadOnlyList<MusicData> musicList = [];
    int currentMusicIndex;
    RhythmGamePlayMode playMode;
    DifficultyManager? difficultyManager;
    Action? onSwitchMusicCallback;
    Routine? building;

    /// <summary>The height of the upper area that the rows were made for.</summary>
    float filledHeight;

    WholeNotches wheel;
    (double Moment, Vector2 Place) lastTap = (double.NegativeInfinity, default);

    bool areAllLocked;

    public ScrollState CurrentScrollState => scrollViewUpper.CurrentScrollState;

    bool IsTouchable => gestureTrigger.Enabled && Gestures.Enabled && upperListCell.Count > 0;

    IEnumerable<MusicSelectCell> Rows => upperListCell.Concat(lowerListCell);

    DifficultyType ShownDifficulty => difficultyManager?.CurrentDifficulty ?? DifficultyType.easy;

    /// <summary>The parent's place becomes the middle of the large cell, which is 664 wide.</summary>
    public static MusicSelectController InstantiateSelectMusicListController(SceneObject parent) =>
        WidgetUtil.InstantiateTemplate(Template, parent, nameof(MusicSelectController)).Get<MusicSelectController>()!;

    /// <summary>
    /// Centres the first song of that BGM id, or else stays where it was. The rows come a frame later, and the chorus with them.
    /// </summary>
    public void Init(IReadOnlyList<MusicData> musicList, string chooseBgmId, RhythmGamePlayMode playMode,
        DifficultyManager? difficultyManager = null, Action? onFinishInitialize = null, Action? onSwitchMusicCallback = null)
    {
        DestroyCell();
        (this.musicList, this.playMode) = (musicList, playMode);
        (this.difficultyManager, this.onSwitchMusicCallback) = (difficultyManager, onSwitchMusicCallback);
        var chosen = musicList.ToList().FindIndex(song => song.BgmId == chooseBgmId);
        currentMusicIndex = chosen >= 0 ? chosen : Math.Clamp(currentMusicIndex, 0, Math.Max(0, musicList.Count - 1));
        currentMusicCell.Object.Active = false;
        building = StartRoutine(Build(onFinishInitialize));
    }

    /// <summary>None in an empty list.</summary>
    public MusicData? GetCurrentMusicData() => musicList.ElementAtOrDefault(currentMusicIndex);

    public void PlayCurrentMusicBgm()
    {
        if (GetCurrentMusicData() is { } song)
            SampleMusicController.Instance.PlaySampleMusic(song.BgmChorousId, song.MusicId);
    }

    public void SetClearMark(DifficultyType difficulty)
    {
        foreach (var cell in Rows.Append(currentMusicCell))
            cell.SetClearMark(difficulty);
    }

    /// <summary>All rows show a lock until their songs are shown anew; the centred song doesn't.</summary>
    public void ForcedLockAll()
    {
        areAllLocked = true;
        foreach (var row in Rows)
            row.ForcedLock();
    }

    /// <summary>Switches fingers, wheel and arrows.</summary>
    public void SetEnableTouch(bool isEnable) => gestureTrigger.Enabled = upperArrow.Enabled = lowerArrow.Enabled = isEnable;

    /// <summary>Also stops the drum, and a chorus that is still loading.</summary>
    public void DestroyCell()
    {
        building?.Stop();
        SampleMusicController.Instance.CancelPending();
        foreach (var list in (ReadOnlySpan<VaskScrollView>)[scrollViewUpper, scrollViewLower])
        {
            list.StopScroll();
            list.DestoryCell();
        }
        upperListCell.Clear();
        lowerListCell.Clear();
    }

    public void OnClickUpperArrow() => Turn(1);

    public void OnClickLowerArrow() => Turn(-1);

    void ITouchable.OnWheel(float notches) => Turn(-wheel.Take(notches));

    /// <summary>The window may change its height at any time; a drum that turns comes to rest first.</summary>
    protected override void OnUpdate()
    {
        var songs = (Keys.WentDown(Key.Down) ? 1 : 0) - (Keys.WentDown(Key.Up) ? 1 : 0);
        if (songs != 0 && SceneObjectUtility.IsForemostObject(upperArrow))
            Turn(songs);
        if (upperListCell.Count == 0 || CurrentScrollState != ScrollState.None || filledHeight == anchorSettingUpper.TargetWidget.Height)
            return;
        var wereLocked = areAllLocked;
        FillAreas(ShownDifficulty);
        if (wereLocked)
            ForcedLockAll();
    }

    IEnumerator Build(Action? onFinish)
    {
        yield return null;
        if (GetCurrentMusicData() is { } song)
        {
            scrollViewUpper.OnAdjustListPositionCallback = scrollViewUpper.OnSwitchCellInDraggingCallback = onSwitchCell;
            scrollViewUpper.OnStopScrollList = PlayCurrentMusicBgm;
            scrollViewUpper.OnDragCallback = scrollViewUpper.OnScrollCallback = onScrollUpperList;
            scrollViewLower.OnDragCallback = scrollViewLower.OnScrollCallback = onScrollLowerList;
            currentMusicCell.Object.Active = true;
            FillAreas(DifficultyManager.GetCachedDifficulty(song.GetDifficultyTypeList()));
            PlayCurrentMusicBgm();
        }
        onFinish?.Invoke();
    }

    /// <summary>Makes the rows that the areas have room for and that aren't there yet, and shows the songs in all of them.</summary>
    void FillAreas(DifficultyType difficulty)
    {
        filledHeight = anchorSettingUpper.TargetWidget.Height;
        scrollViewUpper.Init(createUpperListCell, onScrollUpperList);
        scrollViewLower.Init(createLowerListCell, onScrollLowerList);
        initMusicList(difficulty);
        // The lists take their places together with their rows.
        Object.Jump();
    }

    int createUpperListCell(Grid grid)
    {
        AddRows(upperListCell, grid, anchorSettingUpper);
        // The grid begins at the top, with the outermost row.
        foreach (var row in upperListCell)
            row.Object.SiblingIndex = 0;
        scrollViewUpper.Object.Y = InnerRowY + RowHeight * (upperListCell.Count - 1);
        return upperListCell.Count;
    }

    int createLowerListCell(Grid grid)
    {
        AddRows(lowerListCell, grid, anchorSettingLower);
        scrollViewLower.Object.Y = -InnerRowY;
        return lowerListCell.Count;
    }

    /// <summary>As many as fill the area, the one behind the large cell, and one to come in from outside.</summary>
    static void AddRows(List<MusicSelectCell> rows, Grid grid, CameraAnchorSetting area)
    {
        for (var room = (int)MathF.Ceiling(Math.Max(0, area.TargetWidget.Height) / RowHeight) + 2; rows.Count < room;)
            rows.Add(WidgetUtil.InstantiateTemplate(MusicSelectCell.Template, grid, $"MusicCell{rows.Count}").Get<MusicSelectCell>()!);
    }

    void initMusicList(DifficultyType difficulty)
    {
        areAllLocked = false;
        Fill(currentMusicCell, 0);
        for (var i = 0; i < upperListCell.Count; i++)
            Fill(upperListCell[i], -i);
        for (var i = 0; i < lowerListCell.Count; i++)
            Fill(lowerListCell[i], i);

        void Fill(MusicSelectCell cell, int distance)
        {
            if (playMode == RhythmGamePlayMode.Single)
                cell.SetupForSingle(musicList[IndexAt(distance)], difficulty);
            else
                cell.SetupForMulti(musicList[IndexAt(distance)]);
            cell.Object.Jump();
        }
    }

    int IndexAt(int distance) => ((currentMusicIndex + distance) % musicList.Count + musicList.Count) % musicList.Count;

    void onSwitchCell(int count, CellSwitchDirection direction)
    {
        if (upperListCell.Count == 0)
            return;
        SoundManager.Instance.PlaySEOneShot("SE_UI_DRUM_SCROLLING");
        currentMusicIndex = IndexAt(direction == CellSwitchDirection.Forward ? count : -count);
        initMusicList(ShownDifficulty);
        currentMusicCell.Object.Scale = new(1, 0.92f);
        currentMusicCell.Object.ScaleTo(1, 0.18f, Ease.BackOut).Named("Grow");
        onSwitchMusicCallback?.Invoke();
    }

    /// <summary>Rows fade out before they would pass behind the header.</summary>
    void onScrollUpperList()
    {
        Slant(upperListCell, scrollViewUpper, outwards: 1);
        var firstUnseen = MathF.Floor((anchorSettingUpper.TargetWidget.Height - HeaderRoom) / RowHeight) + 1;
        for (var i = 0; i < upperListCell.Count; i++)
            upperListCell[i].Get<Panel>()!.Alpha = Math.Clamp(firstUnseen - i - scrollViewUpper.CellGrid.Object.Y / RowHeight, 0, 1);
    }

    void onScrollLowerList() => Slant(lowerListCell, scrollViewLower, outwards: -1);

    /// <summary>Keeps a list's rows on the slanted line. Its innermost row hides while it moves towards the other list.</summary>
    static void Slant(List<MusicSelectCell> rows, VaskScrollView list, int outwards)
    {
        var moved = list.CellGrid.Object.Y;
        for (var i = 0; i < rows.Count; i++)
        {
            rows[i].Object.X = -X_POSITION_MOVEMENT_PER_ROW * (outwards * i + moved % RowHeight / RowHeight);
            rows[i].Object.Active = i > 0 || moved * outwards >= 0;
        }
    }

    /// <summary>Turns to the row that a finger has tapped.</summary>
    void OnTap(Gesture tap)
    {
        var y = Object.ToLocal(Camera.Of(Object.Layer)!.ToWorld(tap.Position)).Y;
        var rows = (int)MathF.Round((MathF.Abs(y) - InnerRowY) / RowHeight);
        var isRepeated = Time.RealTime - lastTap.Moment < DoubleClick && Vector2.Distance(tap.Position, lastTap.Place) < RowHeight / 4;
        if (CurrentScrollState != ScrollState.None || isRepeated)
            return;
        Turn(-Math.Sign(y) * rows);
        lastTap = (Time.RealTime, tap.Position);
    }

    /// <summary>By so many songs onwards from the row that it is nearing, so that it always comes to rest on a row.</summary>
    void Turn(int rows)
    {
        if (!IsTouchable)
            return;
        scrollViewUpper.TurnBy(rows);
        scrollViewLower.TurnBy(rows);
    }
}
