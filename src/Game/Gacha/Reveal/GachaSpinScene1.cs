/*
 * Provides the base of the reveal's scenes and, built on it, the envelope scene. Template
 * assembles a tree of named parts and an animator whose clips address those parts by path, so
 * names must agree on both sides. For each star count the clips go from an entrance to a looping
 * wait and on to the cut, and the flag set by a tap leads out of the wait. The cut calls methods
 * of the scene by name at fixed moments. Those move the tickets that Fill has made, so Fill must
 * come before the cut.
 */
using System.Numerics;
using Lanelight.Content;
using static Lanelight.Gacha.RevealParts;

namespace Lanelight.Gacha;

/// <summary>A scene of the reveal: clips move its parts, and tell the controller through it when to go on.</summary>
public abstract class GachaSpinScene : Component
{
    public Action? onAnimationFinished { protected get; set; }

    public Animator Animator => Get<Animator>()!;

    public void OnPlaySE(string seName) => SoundManager.Instance.PlaySEOneShot(seName);
}

/// <summary>
/// The sealed envelope. A tap opens it and a ticket flies out for each card, all of them plain. Then those of rare cards
/// tremble and turn to gold, and those of the rarest once more, to prism.
/// </summary>
public sealed class GachaSpinScene1 : GachaSpinScene
{
    const string CutStart = "cutStart";

    /// <summary>Moments of the cut in seconds: the tickets begin to fly; the first turning is announced; how long each takes.</summary>
    const float Flight = 0.55f, FirstTurn = 1.75f, Trembling = 0.6f, TurnLength = 1.3f;

    /// <summary>Where the tickets leave the envelope.</summary>
    const float MouthY = -60;

    readonly RevealArt art;
    readonly SceneObject fan = Group("Tickets");
    /// <summary>
    /// In the order of the cards, which is also the order of flight; the drawing order in the fan
    /// is a different one.
    /// </summary>
    List<Ticket> tickets = [];

    GachaSpinScene1(RevealArt art) => this.art = art;

    public Action? onNextSceneReady { private get; set; }

    public static GachaSpinScene1 Template(RevealArt art)
    {
        var scene = new GachaSpinScene1(art);
        // Two pictures stand for one flap. Each has its pivot near the fold, so shrinking the
        // closed one to no height and then growing the open one from none looks like a single lid
        // swinging over.
        var (open, closed) = (art.Part("Flap", "flap_open"), art.Part("Flap", "flap_closed"));
        (open.Pivot, closed.Pivot) = (new(0.5f, 0), new(0.5f, 0.975f));
        var hint = Label("Hint", Type.Page.In(Palette.Paper), Word("gacha_spin_open")).Outlined(Palette.Night, 3);
        var clips = Enumerable.Range(2, 3).SelectMany(stars => new[] { Entrance(stars), Waiting(stars), Cut(stars) });
        return Sheet("Scene1",
                Sheet("Back",
                    Veil("Dusk", Palette.Night),
                    Rays("Rays", 2000, Palette.Paper, 6).At(0, -40),
                    Glow("Light", 1200, Palette.Paper)),
                PrismRays("Prism", 2200),
                Sheet("Front",
                    Group("Envelope",
                        open.At(0, 109),
                        art.Part("Lining", "envelope_back"),
                        Glow("Shine", 520, LightOf(3)).At(0, 100),
                        art.Part("Pocket", "envelope_front"),
                        Group("Lid", closed).At(0, 110),
                        art.Part("SealLeft", "seal_left"),
                        art.Part("SealRight", "seal_right")),
                    art.Part("Wave3", "ring").Tinted(LightOf(3)).Shining(),
                    art.Part("Wave4", "ring").Shining(),
                    scene.fan,
                    Gathering("Gathering", Palette.Sun),
                    Confetti(art, "Confetti3", 12, Palette.Sun),
                    Confetti(art, "Confetti4", 24, Palette.Pink, Palette.Sky, Palette.Mint, Palette.Paper),
                    hint.At(0, 210),
                    Veil("Flash", Palette.Paper),
                    TapArea("Ticket", scene.OnTapTicket)))
            .Add(new Animator { Controller = new([Init(), .. clips]) }).Put(scene);
    }

    public void Initialize()
    {
        // Cleared before anything plays, or a tap left from an earlier round would open the
        // envelope unasked.
        Animator.SetFlag(CutStart, false);
        Animator.Play("scene1_Init");
    }

    /// <summary>Puts a ticket for each card into the envelope.</summary>
    public void Fill(List<GachaSpinController.GachaSpinElement> cards)
    {
        // Size 0 hides the tickets until they fly, and the clear glow stays unseen until they
        // turn.
        tickets = cards.ConvertAll(card => new Ticket(
            Group("Ticket", Glow("Glow", 300, Color.Clear), art.Part("Paper", "ticket_plain")).Sized(0), card.Stars));
        // The rarest lie on top.
        var byRarity = tickets.ToList();
        // The sorted list is a copy, because the flight follows the order of the cards. Later
        // children lie over earlier ones, hence the ascending order; the sort is not stable, so
        // equal rarities may change places.
        byRarity.Sort(static (one, other) => one.Rarity.CompareTo(other.Rarity));
        foreach (var (ticket, _) in byRarity)
            fan.AddChild(ticket.SetLayerBelow(fan.Layer));
    }

    public void OnTapTicket()
    {
        // Further taps make no sound while the flag is set. A tap during the entrance counts too,
        // as the flag keeps it.
        if (!Animator.HasFlag(CutStart))
            OnPlaySE("SE_GACHA_TICKET_01");
        Animator.SetFlag(CutStart);
    }

    public void OnNextSceneReady() => onNextSceneReady?.Invoke();

    /// <summary>
    /// The cut calls this right after OnNextSceneReady, at the same moment. The flag is cleared
    /// before the listener runs, so a listener that starts the scene anew finds it waiting for a
    /// tap again.
    /// </summary>
    [CalledBy("scene1_Star2Cut", "scene1_Star3Cut", "scene1_Star4Cut")]
    public void OnAnimationFinished()
    {
        if (onAnimationFinished == null)
            return;
        Animator.SetFlag(CutStart, false);
        onAnimationFinished();
    }

    /// <summary>The tickets fly out one after the other, into an arch.</summary>
    void OnTicketsFly()
    {
        foreach (var (i, (ticket, _)) in tickets.Index())
        {
            // Place in the row, from -1 at the left to 1 at the right. Of ten cards the fourth
            // gets 6/9 - 1 = -0.33. A single card is handled apart, as the divisor would be zero.
            var side = tickets.Count == 1 ? 0 : 2f * i / (tickets.Count - 1) - 1;
            // The square bends the row down at both ends. Of ten tickets the first lands at (-560,
            // 35) and the last at (560, 55), as odd indices lie 20 higher.
            var (place, size) = tickets.Count == 1
                ? (new Vector2(0, 170), 1.6f)
                : (new(side * 560, 235 - side * side * 200 + i % 2 * 20), 0.95f);
            // The tenth ticket starts after 0.72 s and lands after 1.17 s, which is 1.72 s in the
            // clip, just before the first turning at 1.75 s. An eleventh would still be flying
            // then.
            ticket.Animate(0, 1, 0.45f, way =>
            {
                // The squared way keeps the ticket near the middle at first. The sine lifts it by
                // up to 90 halfway and adds nothing at either end, so it lands exactly on its
                // place.
                ticket.At(place.X * way * way, Between.At(MouthY, place.Y, way) + 90 * MathF.Sin(way * MathF.PI)).Sized(size * way);
                ticket.Rotation = -42 * side * way;
            }, Ease.CubicOut).After(i * 0.08f);
            ticket.Animate(0, 0, 0, _ => OnPlaySE("SE_GACHA_TICKET_FLY")).After(i * 0.08f);
        }
    }

    /// <summary>The tickets that hold so many stars or more tremble ever harder, then turn over and show better paper.</summary>
    void OnTicketsTurn(int stars)
    {
        // The cut for four stars calls this with 3 and then with 4, so a ticket of rarity 4 turns
        // twice.
        foreach (var (ticket, _) in tickets.Where(ticket => ticket.Rarity >= stars))
        {
            var (paper, glow) = (ticket.Child("Paper")!, ticket.Child("Glow")!);
            // Six full swings that grow towards 11 degrees. The sine is zero at the end, so the
            // paper is upright when it begins to narrow.
            paper.Animate(0, 1, Trembling - 0.1f, way => paper.Rotation = 11 * way * MathF.Sin(way * 12 * MathF.PI), Ease.Linear);
            glow.ColorTo(LightOf(stars).WithAlpha(0.65f), Trembling, Ease.QuadIn);
            // The picture is changed while the paper has no width, so the change is not seen.
            // Swinging takes 0.5 s and narrowing 0.1 s, together Trembling, which puts the change
            // on the clip's sound and wave.
            paper.ScaleTo(new Vector2(0, 1), 0.1f, Ease.QuadIn).After(Trembling - 0.1f).Then(() =>
            {
                paper.Get<Sprite>()!.ImageName = stars == 3 ? "ticket_gold" : "ticket_prism";
                paper.ScaleTo(1, 0.15f, Ease.QuadOut);
                ticket.ScaleTo(ticket.Scale * 1.2f, 0.3f, Ease.BackOut);
            });
        }
    }

    /// <summary>The tickets rush together, towards the player.</summary>
    void OnTicketsLeave()
    {
        foreach (var (ticket, _) in tickets)
        {
            ticket.MoveTo(new(0, 40, 0), 0.4f, Ease.BackIn);
            ticket.ScaleTo(ticket.Scale * 2, 0.4f, Ease.CubicIn);
        }
    }

    static Clip Init() => new Clip("scene1_Init", 0)
        .Fade("Back/Dusk", (0, 0.5f))
        .Fade("Back/Rays", (0, 0))
        .Fade("Back/Light", (0, 0))
        .Fade("Prism", (0, 0))
        .Scale("Front/Envelope", (0, 0f))
        .Scale("Front/Envelope/Flap", (0, new Vector2(1, 0)))
        .Fade("Front/Envelope/Shine", (0, 0))
        .Move("Front/Envelope/SealLeft", (0, new Vector2(-18, -18)))
        .Move("Front/Envelope/SealRight", (0, new Vector2(18, -18)))
        .Fade("Front/Wave3", (0, 0))
        .Fade("Front/Wave4", (0, 0))
        .Fade("Front/Hint", (0, 0))
        .Fade("Front/Flash", (0, 0));

    static Clip Entrance(int stars) => new Clip($"scene1_Star{stars}", 1)
        .Move("Front/Envelope", (0.25f, new Vector2(0, 420)), (0.9f, Vector2.Zero, Ease.BackOut))
        .Scale("Front/Envelope", (0.25f, 0f), (0.8f, 1.1f, Ease.CubicOut))
        .Rotate("Front/Envelope", (0.25f, 40), (1, 0, Ease.BackOut))
        .Fade("Back/Light", (0.4f, 0), (1, 0.3f))
        .Fade("Front/Hint", (0.75f, 0), (1, 1))
        .Sound(0.25f, "SE_UI_SKIP")
        .Then($"scene1_Star{stars}Wait");

    /// <summary>
    /// The first and last frames of each track agree, so the loop closes without a jump. The
    /// shaking fills 1.3 s to 1.7 s of each round.
    /// </summary>
    static Clip Waiting(int stars) => new Clip($"scene1_Star{stars}Wait", 2, loops: true)
        .Move("Front/Envelope", (0, Vector2.Zero), (1, new Vector2(0, 10), Ease.QuadInOut), (2, Vector2.Zero, Ease.QuadInOut))
        .Rotate("Front/Envelope", (1.3f, 0), (1.38f, 2), (1.46f, -2), (1.54f, 1.5f), (1.62f, -1), (1.7f, 0))
        .Fade("Back/Light", (0, 0.3f), (1, 0.45f, Ease.QuadInOut), (2, 0.3f, Ease.QuadInOut))
        .Fade("Front/Hint", (0, 1), (1, 0.55f, Ease.QuadInOut), (2, 1, Ease.QuadInOut))
        .Then($"scene1_Star{stars}Cut", CutStart);

    /// <summary>All three begin alike; each star beyond the second adds a turning.</summary>
    static Clip Cut(int stars)
    {
        // For 2, 3 and 4 stars the tickets leave at 1.95 s, 3.25 s and 4.55 s, and the end is at
        // 2.4 s, 3.7 s and 5 s.
        var leaving = FirstTurn + 0.2f + (stars - 2) * TurnLength;
        var end = leaving + 0.45f;
        // The clip runs 0.1 s past its last calls. When they come the flash is at its full
        // strength, so the change of scene is covered.
        var clip = Opening(new Clip($"scene1_Star{stars}Cut", end + 0.1f))
            .Call(Flight, nameof(OnTicketsFly))
            .Call(leaving, nameof(OnTicketsLeave))
            .Sound(leaving + 0.15f, "SE_UI_SKIP")
            .Fade("Front/Flash", (leaving + 0.2f, 0), (end, 1, Ease.QuadIn))
            .Call(end, nameof(OnNextSceneReady))
            .Call(end, nameof(OnAnimationFinished));

        List<Frame<float>> dusk = [(0.3f, 0.5f), (0.8f, 0.25f)];
        List<Frame<bool>> gathering = [(0, false)];
        for (var star = 3; star <= stars; star++)
        {
            // The third star begins at 1.75 s and turns at 2.35 s, the fourth at 3.05 s and 3.65
            // s. With two stars the loop does not run.
            var begins = FirstTurn + (star - 3) * TurnLength;
            var turns = begins + Trembling;
            dusk.AddRange((begins, 0.25f), (turns, 0.85f), (turns + 0.1f, 0.25f));
            gathering.AddRange((begins, true), (turns, false));
            clip.Call(begins, nameof(OnTicketsTurn), star)
                .Sound(begins, "SE_GACHA_RISE")
                .Sound(turns, star == 3 ? "SE_GACHA_GOLD" : "SE_GACHA_PRISM")
                .Wave($"Front/Wave{star}", turns, 7)
                .Show($"Front/Confetti{star}", (0, false), (turns, true));
        }
        return TurningLights(clip, stars).Fade("Back/Dusk", [.. dusk]).Show("Front/Gathering", [.. gathering]);
    }

    /// <summary>The seal cracks, the flap swings up, and light comes out.</summary>
    static Clip Opening(Clip clip) => clip
        .Fade("Front/Hint", (0, 0.8f), (0.15f, 0))
        .Rotate("Front/Envelope", (0, 0))
        .Scale("Front/Envelope", (0, 1.1f), (0.08f, 1.04f), (0.6f, 1f, Ease.BackOut))
        .Move("Front/Envelope", (0.1f, new Vector2(0, 5)), (0.6f, new Vector2(0, -120), Ease.QuadInOut))
        .Move("Front/Envelope/SealLeft", (0, new Vector2(-18, -18)), (0.2f, new Vector2(-52, -26), Ease.CubicOut))
        .Move("Front/Envelope/SealRight", (0, new Vector2(18, -18)), (0.2f, new Vector2(56, -30), Ease.CubicOut))
        .Rotate("Front/Envelope/SealLeft", (0, 0), (0.2f, 16, Ease.CubicOut))
        .Rotate("Front/Envelope/SealRight", (0, 0), (0.2f, -20, Ease.CubicOut))
        .Scale("Front/Envelope/Lid", (0.2f, Vector2.One), (0.375f, new Vector2(1, 0), Ease.QuadIn))
        .Scale("Front/Envelope/Flap", (0.375f, new Vector2(1, 0)), (0.55f, Vector2.One, Ease.QuadOut))
        .Fade("Front/Envelope/Shine", (0.3f, 0), (0.8f, 0.7f))
        .Fade("Back/Light", (0.3f, 0.35f), (0.8f, 0.2f));

    /// <summary>The rays are cool at first, then golden, then of all colours.</summary>
    static Clip TurningLights(Clip clip, int stars)
    {
        // The same moments as the turns in Cut, 2.35 s and 3.65 s, reckoned a second time, so both
        // places must change together.
        const float Gold = FirstTurn + Trembling, Prism = Gold + TurnLength;
        var (cool, golden) = (LightOf(2).WithAlpha(0.25f), LightOf(3).WithAlpha(0.55f));
        List<Frame<Color>> rays = [(0.3f, cool.WithAlpha(0)), (0.8f, cool)];
        // Two frames at one moment make a jump: the cool colour has just faded out when the golden
        // one replaces it at full strength.
        if (stars >= 3)
            rays.AddRange((FirstTurn, cool), (Gold, cool.WithAlpha(0)), (Gold, golden));
        if (stars == 4)
        {
            rays.AddRange((Prism - Trembling, golden), (Prism, golden.WithAlpha(0)));
            clip.Fade("Prism", (Prism, 0), (Prism, 0.8f)).Scale("Prism", (Prism, 0.3f), (Prism + 0.4f, 1f, Ease.ExpoOut));
        }
        return clip.Tint("Back/Rays", [.. rays]);
    }

    sealed record Ticket(SceneObject Object, uint Rarity);
}
