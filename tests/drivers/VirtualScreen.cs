/*
 * Starts an Xvfb process, connects to it through Xlib, and lets a caller send input, read pixels
 * and ask windows to close. The constructor either ends with an open display or throws, so the
 * other methods use the connection without checking it. Programs under test reach the same screen
 * through Name. Input is queued with delays and flushed, so the methods return without waiting for
 * a program to react.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Morvellan.Drivers;

/// <summary>An Xvfb display with simulated mouse input.</summary>
public sealed class VirtualScreen : IDisposable
{
    /// <summary>
    /// The size is used both to start the server and to place the pointer, so the two agree.
    /// ClientMessage is the X11 event type that Close sends.
    /// </summary>
    const int Width = 1000,
        Height = 900,
        ClientMessage = 33;

    static readonly TimeSpan startTimeout = TimeSpan.FromSeconds(30);

    readonly Process server;
    readonly nint display;

    public VirtualScreen(int depth = 24)
    {
        // With -displayfd 1, Xvfb picks a free display number itself and writes it to standard
        // output, so several screens can run side by side.
        var start = new ProcessStartInfo(
            "Xvfb",
            $"-displayfd 1 -screen 0 {Width}x{Height}x{depth} -nolisten tcp"
        )
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        server = Process.Start(start)!;
        // ReadLine blocks until a line or the end of the output comes, so it runs in a task that
        // can be given up after startTimeout.
        var number = Task.Run(server.StandardOutput.ReadLine);
        Name = number.Wait(startTimeout) ? $":{number.Result}" : "";
        display = Name == "" ? 0 : XOpenDisplay(Name);
        if (display != 0)
            return;
        // The server must die first: ReadToEnd returns only when the error stream closes. Dispose
        // cannot do this, as the caller never gets the object.
        server.Kill();
        throw new InvalidOperationException(
            $"Xvfb opened no display: {server.StandardError.ReadToEnd()}"
        );
    }

    /// <summary>The value for the DISPLAY variable.</summary>
    public string Name { get; }

    /// <summary>
    /// The share of red, green and blue at a place, from 0 to 1, on a screen with this many bits for
    /// each.
    /// </summary>
    public double[] ColourAt(int x, int y, int bits)
    {
        const int inPixels = 2;
        var window = XDefaultRootWindow(display);
        // Fetches a single pixel with all its planes. The place must lie on the screen, or the X
        // server answers with an error.
        var image = XGetImage(display, window, x, y, 1, 1, ~0ul, inPixels);
        ulong pixel = XGetPixel(image, 0, 0),
            most = (1ul << bits) - 1;
        XDestroyImage(image);
        // Blue lies in the lowest bits and red in the highest, each equally wide. With 8 bits,
        // 0xFF8000 gives 255/255, 128/255 and 0/255, so about 1, 0.5 and 0.
        return [.. new[] { 2, 1, 0 }.Select(i => (pixel >> i * bits & most) / (double)most)];
    }

    /// <summary>Clicks the middle of the screen.</summary>
    public void Click()
    {
        // The last argument is a delay in milliseconds before the event, so the button is held for
        // about 100.
        XTestFakeMotionEvent(display, 0, Width / 2, Height / 2, 0);
        XTestFakeButtonEvent(display, 1, true, 50);
        XTestFakeButtonEvent(display, 1, false, 100);
        XFlush(display);
    }

    public void PressEscape()
    {
        // A keycode stands for a key, not a symbol, so this relies on the server's keymap having
        // Escape there.
        const uint keycode = 9;
        XTestFakeMotionEvent(display, 0, Width / 2, Height / 2, 0);
        XTestFakeKeyEvent(display, keycode, true, 50);
        XTestFakeKeyEvent(display, keycode, false, 100);
        XFlush(display);
    }

    /// <summary>
    /// Drags upwards from the lower part of the screen and keeps the button down.
    /// </summary>
    public void Pull()
    {
        // Y grows downwards: the pointer goes from 675 to 600 and then to 300. As no release
        // follows, the button is still down for whatever is called next.
        XTestFakeMotionEvent(display, 0, Width / 2, Height * 3 / 4, 0);
        XTestFakeButtonEvent(display, 1, true, 50);
        XTestFakeMotionEvent(display, 0, Width / 2, Height * 2 / 3, 100);
        XTestFakeMotionEvent(display, 0, Width / 2, Height / 3, 100);
        XFlush(display);
    }

    /// <summary>Sends a window the close request of its title bar.</summary>
    public void Close(string title)
    {
        var window = Find(title);
        // Lays out an XClientMessageEvent by hand in the 24 longs of an XEvent: window, message
        // type, format and first data item are at 4 to 7. The rest stay zero.
        var message = new nint[24];
        message[0] = ClientMessage;
        message[4] = window;
        message[5] = XInternAtom(display, "WM_PROTOCOLS", false);
        message[6] = 32;
        message[7] = XInternAtom(display, "WM_DELETE_WINDOW", false);
        XSendEvent(display, window, false, 0, message);
        XFlush(display);
    }

    public void Dispose()
    {
        // The connection is closed while the server still runs, since Xlib treats a lost server as
        // a fatal error.
        XCloseDisplay(display);
        server.Kill();
        server.Dispose();
    }

    nint Find(string title)
    {
        // Lists only the direct children of the root, from the bottom of the stack up, so the
        // lowest of several windows with one title is found.
        XQueryTree(
            display,
            XDefaultRootWindow(display),
            out _,
            out _,
            out var windows,
            out int count
        );
        for (int i = 0; i < count; i++)
        {
            var window = Marshal.ReadIntPtr(windows, i * nint.Size);
            // XFetchName returns 0 for a window without a name, which is then skipped.
            if (
                XFetchName(display, window, out var name) != 0
                && Marshal.PtrToStringUTF8(name) == title
            )
                return window;
        }
        throw new InvalidOperationException($"No window is called \"{title}\"");
    }

    const string X11 = "libX11.so.6",
        XTest = "libXtst.so.6";

    /// <summary>
    /// Window and atom ids are C longs in Xlib, hence nint in these imports.
    /// </summary>
    [DllImport(X11)]
    static extern nint XOpenDisplay(string name);

    [DllImport(X11)]
    static extern int XCloseDisplay(nint display);

    [DllImport(X11)]
    static extern nint XDefaultRootWindow(nint display);

    [DllImport(X11)]
    static extern int XQueryTree(
        nint display,
        nint window,
        out nint root,
        out nint parent,
        out nint children,
        out int count
    );

    [DllImport(X11)]
    static extern int XFetchName(nint display, nint window, out nint name);

    [DllImport(X11)]
    static extern nint XInternAtom(nint display, string name, bool onlyIfExists);

    [DllImport(X11)]
    static extern int XSendEvent(
        nint display,
        nint window,
        bool spreads,
        nint mask,
        nint[] message
    );

    [DllImport(X11)]
    static extern nint XGetImage(
        nint display,
        nint window,
        int x,
        int y,
        uint width,
        uint height,
        ulong planes,
        int format
    );

    [DllImport(X11)]
    static extern ulong XGetPixel(nint image, int x, int y);

    [DllImport(X11)]
    static extern int XDestroyImage(nint image);

    [DllImport(X11)]
    static extern int XFlush(nint display);

    [DllImport(XTest)]
    static extern int XTestFakeKeyEvent(nint display, uint keycode, bool isDown, nuint delay);

    [DllImport(XTest)]
    static extern int XTestFakeMotionEvent(nint display, int screen, int x, int y, nuint delay);

    [DllImport(XTest)]
    static extern int XTestFakeButtonEvent(nint display, uint button, bool isDown, nuint delay);
}
