/*
 * Lists the dialog types that DialogManager can be asked for. The member's name does the work:
 * loadDialogTemplate turns it into text and looks that up in Catalogue.Dialogs, so a renamed
 * member finds its template only if the key there changes too. A member alone makes no dialog;
 * IsExist tells whether a template stands behind it.
 */
namespace Lanelight.Frame;

partial class DialogManager
{
    /// <summary>Every dialog of the game; its class has the same name.</summary>
    public enum eDialogType
    {
        /// <summary>
        /// Each number is written out, so adding or removing a member does not shift the others.
        /// The numbers 34, 43, 57 and 63 have no member: a value cast from 34 becomes the text
        /// "34", which is then looked up in place of a class name. ConfirmCommonDialog, being 0, is
        /// also what an unset eDialogType holds.
        /// </summary>
        ConfirmCommonDialog = 0, SelectableCommonDialog = 1, RhythmGameSettingDialog = 2, RhythmGameContinueDialog = 3,
        HiSpeedSettingDialog = 4, DeckNameEditDialog = 5, AreaShopConfirmDialog = 6, AreaShopReplaceDialog = 7,
        AreaShopResultDialog = 8, AreaItemDetailDialog = 9, MusicShopDetailDialog = 10, UnlockConditionDialog = 11,
        StoryConfirmDialog = 12, TrainingResultDialog = 13, GetRewardItemDialog = 14, GetRewardAreaItemDialog = 15,
        GetRewardMusicDialog = 16, PlayerRankUpDialog = 17, BandRankUpDialog = 18, DeckSortDialog = 19,
        DeckRecommendDialog = 20, MenuListDialog = 21, CommonItemDetailDialog = 22, EpisodeUnlockDialog = 23,
        EpisodePlayDialog = 24, PrivateRoomTopDialog = 25, PrivateRoomCreateDialog = 26, PrivateRoomJoinDialog = 27,
        SituationParamUpDialog = 28, SpecialTrainingDialog = 29, PrivateRoomTotalParamShortageDialog = 30,
        TotalParamDetailDialog = 31, PresentReceiveSingleDialog = 32, PresentReceiveBulkDialog = 33,
        SituationExchangeConfirmDialog = 35, GachaConfirmDialog = 36, GachaDetailDialog = 37,
        ItemExchangeConfirmDialog = 38, ItemExchangeDoneDialog = 39, EditUserNameDialog = 40, DebugWindowDialog = 41,
        MusicAchievementDialog = 42, AreaUnlockDialog = 44, AreaItemUnlockDialog = 45, StoryUnlockDialog = 46,
        PossessionStarDialog = 47, WebViewDialog = 48, TakeoverSettingDialog = 49, TakeoverInputDialog = 50,
        TakeoverInputConfirmDialog = 51, SupportDialog = 52, AppUpdateDialog = 53, SimpleScrollDialog = 54,
        TermsOfServiceDialog = 55, TitleMenuDialog = 56, LiveBoostRecoverConfirmDialog = 58,
        TermsOfServiceFirstDialog = 59, ReviewRequestDialog = 60, MusicShopConfirmDialog = 61,
        LivePlayOnceMoreWaitDialog = 62, VoiceDLConfirmDialog = 64, RhythmAdjustDialog = 65,
        RhythmAdjustReadyDialog = 66, RhythmAdjustDoneDialog = 67, DegreeDetailDialog = 68, LiveBoostExpendDialog = 69,
        LiveBoostEmptyDialog = 70, LiveBoostLackDialog = 71, LiveBoostLackStarDialog = 72,
        GetTotalEventPointRewardDialog = 73, SearchRoomDialog = 74, GachaDetailTabDialog = 75,
        PenaltyMessageDialog = 76, DebugChangeAPIDialog = 77, SkillPracticeResultDialog = 78,
    }
}
