// Halos and discs of light: flat colours with a strength, drawn last, depth tested but not written.
// Blend ONE, ONE_MINUS_SRC_ALPHA: a cover of 0 only adds light, 1 paints over.
in vec4 vPaint;
in float vCover;
out vec4 oColour;
void main() { oColour = vec4(vPaint.rgb * vPaint.a, vPaint.a * vCover); }
