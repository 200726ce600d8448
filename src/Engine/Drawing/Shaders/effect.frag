// Flames, halos, beams, ribbons: flat colours with alpha, drawn last, depth tested but not written.
// Blend ONE, ONE_MINUS_SRC_ALPHA: vCover 0 only adds light, 1 paints over; flames and halos use 0.6, so they show on snow too.
in vec3 vPlace;
in vec4 vPaint;
in float vCover;
out vec4 oColour;
void main() {
    float a = vPaint.a * exp(-length(vPlace - uCamera) * uFogShape.x * 0.5);
    oColour = vec4(vPaint.rgb * a, a * vCover);
}
