/*
 * Shows how far a band has come, with its logo on a tinted ground. The base class runs the climb;
 * this class adds the tint, the faces, the experience still needed instead of a percentage, and a
 * tag with sparks at a rank-up. SetUp has to come before SetupCharacterIcons, which filters by the
 * BandId that SetUp stores, and before the target is set and the animation played.
 */
using Lanelight.Cards;
using Lanelight.Client;
using Lanelight.Events;
using static Lanelight.Results.ResultTemplates;

namespace Lanelight.Results;

/// <summary>A band's tile on the reward screen, with the faces of its members who played.</summary>
public sealed class BandRankExpGauge : BandRankCellBase, ITemplate
{
    public const float Width = 240, Height = 196;

    const string RankUp = "band_rank_up";
    /// <summary>
    /// Replaces the number duration that the caller passes to PlayRankExpAnimation.
    /// </summary>
    const float CountSeconds = 0.6f;

    public required IReadOnlyList<Sprite> CharaIcons { get; init; }
    public required Sprite LogoBack { get; init; }
    public required Animator GaugeAnimator { get; init; }

    /// <summary>The word before the experience that is still needed.</summary>
    public required Label RestLabel { get; init; }

    /// <summary>
    /// The faces stand 34 apart, from x -88 to 48, so at a width of 40 they overlap by 6. The tag
    /// has scale zero and the animator is off until a rank-up starts them.
    /// </summary>
    public static SceneObject Template()
    {
        var cell = new BandRankExpGauge
        {
            LogoBack = Picture("LogoBack", "box", Width - 24, 100).At(0, 36),
            IconLoader = LoadedPicture("Logo", 178, 93).At(0, 34),
            CharaIcons = [.. Enumerable.Range(0, 5).Select(static i => Picture($"Member{i}", "", 40, 40).At(-88 + 34 * i, 90))],
            Rank = Label("Rank", Type.Heading.Sized(24)).ToTheRight().At(-52, -33),
            UpExp = Gain("UpExp", Palette.Grape).At(104, -34),
            RankExpGauge = Gauge("Gauge", 208, 14).At(0, -58),
            RestLabel = Label("RestWord", Type.Caption.Sized(15), Word("result_next")).ToTheRight().At(-104, -79),
            GaugeRatio = Rest("Rest").At(104, -79),
            AnimationPutPosition = Group("Effects").At(0, 10),
            GaugeAnimator = new Animator { Controller = new AnimatorController(TagPop(RankUp)), Enabled = false },
        };
        // The gain ends at x 104, the right edge of the 208 wide gauge, and grows to the left as
        // it counts.
        cell.UpExp.Label.ToTheLeft();
        return Group(nameof(BandRankExpGauge),
            Plate("Plate", Width, Height),
            cell.LogoBack,
            cell.IconLoader,
            Group("Members", [.. cell.CharaIcons.Select(static icon => icon.Object)]),
            Label("RankWord", Type.Strong.Sized(18).In(Palette.Ink2), Word("result_rank")).ToTheRight().At(-104, -35),
            cell.Rank,
            cell.UpExp,
            cell.RankExpGauge,
            cell.RestLabel,
            cell.GaugeRatio,
            Tag("Tag", "result_rankUp").At(62, -6).Sized(0),
            cell.AnimationPutPosition).Add(cell).Add(cell.GaugeAnimator);
    }

    public override void SetUp(uint bandId, uint rank, uint currentExp)
    {
        base.SetUp(bandId, rank, currentExp);
        // A band without master data or without a colour gets the grape tint.
        var own = Master?.color is { } color ? Color.FromHex(color.TrimStart('#')) : Palette.Grape;
        LogoBack.Color = Color.Blend(Palette.Paper, own, 0.2f);
    }

    /// <summary>Shows the faces of those cards that belong to this band, in the given order.</summary>
    public void SetupCharacterIcons(IEnumerable<uint> situationIdArray)
    {
        // A card without master data counts as character 0. A character without master data has no
        // band to compare, so it drops out here.
        var members = situationIdArray.Select(static id => DeckUtility.GetMasterSituationData(id)?.characterId ?? 0)
            .Where(id => MasterDataManager.Instance.GetMasterCharacterInfo(id)?.bandId == BandId).ToList();
        // The condition assigns as well as tests: with three members, slots 0 to 2 are switched on
        // and get a picture, and 3 and 4 are switched off. Members beyond the last slot are left
        // out.
        for (var i = 0; i < CharaIcons.Count; i++)
            if (CharaIcons[i].Object.Active = i < members.Count)
                CharaIcons[i].ImageName = SituationUtility.GetCharacterIconSpriteName(members[i]);
    }

    public override void PlayRankExpAnimation(float gaugeDuration, float numberDuration)
    {
        base.PlayRankExpAnimation(gaugeDuration, CountSeconds);
        // Must follow the base call, which switches the number on even when nothing was gained.
        UpExp.Object.Active = AddExp > 0;
    }

    /// <summary>
    /// The base class sets this as the gauge's update handler, so the rest follows the fill, and at
    /// the cap it turns into "MAX".
    /// </summary>
    protected override void onUpdateViewExpGauge(GaugeController gauge) => ShowRest(Climb, RestLabel, GaugeRatio);

    /// <summary>
    /// The base class has already cleared the effects of the previous rank-up, so sparks don't pile
    /// up. A skipped climb comes here once for all the ranks it jumps.
    /// </summary>
    protected override void onPlayLevelUp()
    {
        GaugeAnimator.Start(RankUp);
        WidgetUtil.InstantiateTemplate(PlayerRankUpDialog.Sparks, AnimationPutPosition, "RankUp");
    }
}
