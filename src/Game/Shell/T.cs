namespace Roadmirth.Game.Shell;

/// The shell's words, by their keys in content/texts.
static class T
{
    public static readonly Words
        Yes = Words.Of("yes"), No = Words.Of("no"), Ok = Words.Of("ok"),
        Drive = Words.Of("menu.drive"), Settings = Words.Of("menu.settings"), Quit = Words.Of("menu.quit"),
        QuitAsks = Words.Of("quit.asks"), QuitExplains = Words.Of("quit.explains"), Stay = Words.Of("quit.stay"),
        Paused = Words.Of("pause.title"), StopFirst = Words.Of("here.stop"), Resume = Words.Of("pause.resume"), ToMenu = Words.Of("pause.menu"),
        Credit = Words.Of("credit.asks"), CreditWhy = Words.Of("credit.why"),
        TroubleTitle = Words.Of("trouble.title"), TroubleMenu = Words.Of("trouble.menu"),
        KeySelect = Words.Of("keys.select"), KeyMove = Words.Of("keys.move"), KeyBack = Words.Of("keys.back"), KeyQuit = Words.Of("keys.quit"),
        KeyResume = Words.Of("keys.resume"), KeyChange = Words.Of("keys.change"), KeyPage = Words.Of("keys.page"), KeySave = Words.Of("keys.save");
}
