/*
 * Plays battles beside a running game and checks that the game notices nothing of them. A
 * rehearsal runs next to a seeded fight whose text must stay the same, ends with the session or
 * the game, and a loop on a second thread reloads tables without replacing those of the first.
 */
using Kav;
using Kav.Battle.Scene;
using Kav.DevTools.Battles;

namespace Game.Tests.App;

public sealed class RehearsalTests
{
    [Fact]
    public void Battles_rehearsed_beside_a_fight_log_no_error_and_change_nothing_in_it()
    {
        using var game = new HeadlessGame();
        using var log = new LogRecorder();
        // Squad and seed are fixed, so this text differs from the later one only if something
        // outside the fight had a hand in it.
        var alone = Fight();

        Rehearsal[] rehearsals = [Rehearsal.OfBattle(), Rehearsal.OfBattle()];
        var beside = Fight();
        // Waiting before the log is read lets errors from the end of a rehearsal count too.
        Array.ForEach(rehearsals, rehearsal => rehearsal.Playing.Wait());

        Assert.Equal(alone, beside);
        Assert.Empty(log.Errors);

        static string Fight()
        {
            var squad = ExpectedSquads.Load().For(BreadRiot);
            return $"{new BareBattle(new CBattleSceneConfig { StageId = BreadRiot, heroesInfoArr = squad, Seed = 5 }).Finish()}";
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_rehearsal_is_over_as_soon_as_the_session_or_the_game_is(bool quits)
    {
        using var game = new HeadlessGame();
        var rehearsal = Rehearsal.OfBattle();

        if (quits)
            game.Dispose();
        else
            MessageBroker.Publish(new SessionEnded());

        Assert.True(rehearsal.Playing.IsCompleted);
    }

    [Fact]
    public void What_plays_aside_never_takes_the_tables_from_under_the_game()
    {
        using var game = new HeadlessGame();
        var heroes = Tables.HeroBasicTable;

        var other = new Thread(() =>
        {
            using var aside = new GameLoop(isAside: true);
            Tables.LoadPackaged(fresh: true);
            Tables.LoadTablesByCdn(forceReload: true, CPreferences.DefaultEnvKey, nonPlayMode: false).Forget();
        });
        other.Start();
        // The comparison below needs the other thread to have ended, with its loads started and
        // its loop disposed.
        other.Join();

        Assert.Same(heroes, Tables.HeroBasicTable);
        Assert.NotEmpty(heroes.Keys);
    }
}
