// Colours are squared on their way in and the picture takes the root at the end: a cheap stand-in for linear light.
uniform vec3 uCamera;        // where the eye is
uniform vec3 uToSun;         // unit vector towards the sun
uniform vec3 uFog, uFogSun;  // fog away from the sun, and towards it
uniform vec3 uFogShape;      // density a metre, first metre, greatest share
uniform float uExposure;

vec3 tone(vec3 c) {          // a little more colour, soft shoulder, back to screen values
    c *= uExposure;
    c = max(mix(vec3(dot(c, vec3(0.30, 0.55, 0.15))), c, 1.18), 0.0);
    return sqrt(clamp(c * (1.0 + 0.10 * c) / (1.0 + 0.32 * c), 0.0, 1.0));
}
