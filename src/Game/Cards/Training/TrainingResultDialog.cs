/*
 * Sends the chosen tickets for one card and shows the rise that follows. Init shows the state
 * before, notes the tickets in spent and posts them; the answer replaces the stored card.
 * ShowEffect passes each level to the parameter rows, which keep the old and the new value in
 * separate labels. OnTicketsUnknown relies on spent to correct the stored tickets, so Init has to
 * come first.
 */
using Lanelight.Client;
using Lanelight.Protocol;
using static Lanelight.Protocol.GameDefine;

namespace Lanelight.Cards;

/// <summary>Spends practice tickets on a card, and shows how its level and its three parameters rise.</summary>
public sealed class TrainingResultDialog : PracticeResultDialog, ITemplate
{
    readonly Parameter[] parameters =
        [new(SituationParameter.Performance), new(SituationParameter.Technique), new(SituationParameter.Visual)];
    /// <summary>
    /// Kept after sending, because OnTicketsUnknown has to know what was spent. It is empty until
    /// Init.
    /// </summary>
    UserPracticeTicket[] spent = [];

    public static new SceneObject Template()
    {
        var dialog = new TrainingResultDialog();
        return dialog.Build("practice_title", "practice_level", Column(6, [.. dialog.parameters.Select(row => row.Template())]));
    }

    public void Init(uint situationId, uint acquiredExp, IReadOnlyList<PracticeTicketCellBase> ticketList)
    {
        // Comes before the request, because the answer replaces the stored card and with it the
        // old level.
        ShowBefore(situationId, acquiredExp);
        var userId = UserDataManager.Instance.UserInfo?.userId ?? 0;
        // Cells with nothing selected are left out, so each entry has a quantity of at least 1.
        spent =
        [
            .. ticketList.Where(cell => cell.SelectedCount > 0).Select(cell =>
                new UserPracticeTicket { userId = userId, practiceTicketId = cell.PracticeTicketId, quantity = cell.SelectedCount }),
        ];
        SendPractice(new PostUserSituationAPI(situationId, new() { entries = [.. spent] }), trained =>
        {
            // Stored before it is handed on, so that whatever follows finds the new level in
            // UserDataManager.
            UserDataManager.Instance.UpdateUserSituation(trained);
            return trained;
        });
    }

    protected override LevelProgress ProgressOf(CardGrowth growth) => growth.Level;

    protected override void ShowEffect(uint level, bool hasRisen)
    {
        foreach (var row in parameters)
            row.Show(situationId, level, hasRisen);
    }

    /// <summary>Takes the spent tickets off the stored list, so that the screen doesn't offer them again.</summary>
    protected override void OnTicketsUnknown()
    {
        // Of 10 tickets held and 3 spent, 7 are left; a ticket that wasn't spent has no match and
        // loses 0. The stored entries are changed in place, so a second call would subtract again.
        foreach (var held in UserDataManager.Instance.PracticeTickets?.entries ?? [])
            held.quantity -= Array.Find(spent, ticket => ticket.practiceTicketId == held.practiceTicketId)?.quantity ?? 0;
    }

    sealed class Parameter(SituationParameter kind)
    {
        readonly Label before = Label("Before", Type.Strong).ToTheLeft().Within(90).At(80, 0);
        readonly Sprite arrow = Picture("Arrow", "icon_font_triangle_pink", 20, 20).At(112, 0);
        readonly Label after = Label("After", Type.Heading.In(Palette.Pink)).Within(104).At(192, 0);

        public SceneObject Template() => Group(kind.ToString(),
            Picture("Tray", "tray", EffectWidth, (EffectHeight - 12) / 3),
            Label("Name", Type.Row, Word($"band_sortingKind_param{kind}")).ToTheRight().Within(200).At(20 - EffectWidth / 2, 0),
            before,
            arrow,
            after);

        /// <summary>
        /// Meant for two calls: without hasRisen it fills the left label and hides the arrow, with
        /// it the right one. The first value stays, so both can be compared.
        /// </summary>
        public void Show(uint situationId, uint level, bool hasRisen)
        {
            (hasRisen ? after : before).Text = $"{SituationUtility.GetParameter(situationId, kind, level):N0}";
            arrow.Object.Active = hasRisen;
            // Only the new value pops: it starts at 1.15 times its size and shrinks to 1.
            if (hasRisen)
                after.Object.Sized(1.15f).ScaleTo(1, 0.2f, Ease.QuadOut).Named("Pop");
        }
    }
}

/// <summary>Spends practice tickets on a card's level; the answer is the card.</summary>
public sealed class PostUserSituationAPI(ulong situationId, UserPracticeTicketList request)
    : APICaller<UserPracticeTicketList, UserSituation>(APICoreParam.Method.POST, request)
{
    protected override string Path => $"user/{PlayerId}/situation/{situationId}";
}
